// Reads and writes the game's two online tables: gift codes, and players who subscribed to the newsletter. Despite
// its name, it has nothing to do with analytics.
#pragma once
#include <string>

#include "platform/services/Spreadsheet.h"

struct PlayerInfo {
    std::string email{};
    int level = 0, coins = 0, gems = 0;
    std::string device{}, typeUser{}, version{};  // typeUser: how much money the player has spent
};

struct ModelGiftCode {
    std::string code;
    int amountCoin = 0, amountGem = 0;
    int state = 0;         // 1: used
    std::string deviceID;  // the device that the code is for
    // 1 for the first row with this code, 2 for the second ... GiftCode.cpp sets it, to remember which rows this
    // device has used.
    int rowNumber = 1;
};

namespace DataAnanlytics {
// The callback gets nullopt if the server doesn't respond.
using GiftCodesCallback = std::function<void(const std::optional<std::vector<ModelGiftCode>>&)>;

// No callback is called after its owner has been destroyed.

// Adds a subscriber to the newsletter.
void OnSaveUserData(const PlayerInfo& player, Removable& owner, Spreadsheet::EditCallback callback = {});
// Finds all rows with this code.
void OnGetGiftCode(const std::string& code, Removable& owner, GiftCodesCallback callback);
// Finds all codes for this device.
void OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodesCallback callback);
// Marks the code as used.
void OnUpdateGiftCode(const std::string& code, Removable& owner, Spreadsheet::EditCallback callback = {});
}  // namespace DataAnanlytics
