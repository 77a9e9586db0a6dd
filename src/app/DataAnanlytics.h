// Reads and writes the game's two online tables: gift codes, and players who subscribed to the newsletter. Despite
// its name, it has nothing to do with analytics.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "platform/services/Spreadsheet.h"

struct PlayerInfo {
    std::string email{};
    int level = 0, coins = 0, gems = 0;
    // typeUser: "KM" if the player has spent no money. Otherwise the total spent: "PUR_5" or, from 10 on, "VIPC12".
    std::string device{}, typeUser{}, version{};
};

struct ModelGiftCode {  // a row of the table of gift codes
    std::string code;
    int amountCoin = 0, amountGem = 0;
    int state = 0;         // 0: unused, 1: used
    std::string deviceID;  // the only device that can use this row
    // Several rows can hold the same code for the same device. GiftCode.cpp numbers these rows from 1 and remembers
    // the number of the last one used.
    int rowNumber = 1;
};

// If the owner is removed before the server responds, no callback is called.
namespace DataAnanlytics {
// The callback gets nullopt if the table can't be read.
using GiftCodesCallback = std::function<void(const std::optional<std::vector<ModelGiftCode>>&)>;

// Adds a subscriber to the newsletter.
void OnSaveUserData(const PlayerInfo& player, Removable& owner, Spreadsheet::EditCallback callback = {});
// Finds all rows with this code.
void OnGetGiftCode(const std::string& code, Removable& owner, GiftCodesCallback callback);
// Finds all rows for this device.
void OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodesCallback callback);
// Marks all rows with this code as used.
void OnUpdateGiftCode(const std::string& code, Removable& owner, Spreadsheet::EditCallback callback = {});
}  // namespace DataAnanlytics
