// The two tables that the game keeps online: gift codes, and the players who asked for the newsletter.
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
    std::string deviceID;  // the device it is for
    int number = 1;        // its position among the rows that give this device the same code
};

namespace DataAnanlytics {
using GiftCodes = std::function<void(const std::optional<std::vector<ModelGiftCode>>&)>;  // nullopt: no answer came

void OnSaveUserData(const PlayerInfo& player, Removable& owner, Spreadsheet::Written callback = {});
void OnGetGiftCode(const std::string& code, Removable& owner, GiftCodes callback);
void OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodes callback);
// Marks the code as used.
void OnUpdateGiftCode(const std::string& code, Removable& owner, Spreadsheet::Written callback = {});
}  // namespace DataAnanlytics
