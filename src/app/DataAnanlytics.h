// Reads and writes the game's two online tables: gift codes, and players who subscribed to the newsletter.
#pragma once
#include <string>

#include "platform/services/Spreadsheet.h"

struct PlayerInfo {
    std::string email{};
    int level = 0, coins = 0, gems = 0;
    std::string device{}, typeUser{}, version{};
};

struct ModelGiftCode {
    std::string code;
    int amountCoin = 0, amountGem = 0;
    int state = 0;         // 1: used
    std::string deviceID;  // the device that the code is for
    int number = 1;        // a code can have several rows: the position among them, set by meta/GiftCode.cpp
};

namespace DataAnanlytics {
using GiftCodes = std::function<void(const std::optional<std::vector<ModelGiftCode>>&)>;  // nullopt: no response

// No callback is called after its owner has been destroyed.
void OnSaveUserData(const PlayerInfo& player, Removable& owner, Spreadsheet::EditCallback callback = {});
void OnGetGiftCode(const std::string& code, Removable& owner, GiftCodes callback);  // finds the code's rows
void OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodes callback);  // finds a device's codes
// Marks the code as used.
void OnUpdateGiftCode(const std::string& code, Removable& owner, Spreadsheet::EditCallback callback = {});
}  // namespace DataAnanlytics
