/*
 * Sends the game's requests about gift codes and newsletter subscribers to the shared spreadsheet,
 * and turns the rows that come back into ModelGiftCode values. Both searches for gift codes use
 * the same helper and differ only in the column that has to match. Results come through callbacks,
 * so a caller can't use them right after its call returns.
 */
#include "app/DataAnanlytics.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace {
constexpr const char *giftCodeSheet = "GiftCode", *newsletterSheet = "UserInfo";

// Limits the number, so that a wrong entry in the table can't be negative or overflow an int.
int ToCount(const Json& value) {
    // Clamps the 64-bit value before the cast, because the cast itself could change a number that
    // doesn't fit. An entry of -5 becomes 0, and 3000000000 becomes 1000000000.
    return static_cast<int>(std::clamp<int64_t>(value.Int(), 0, 1'000'000'000));
}

void FindCodes(const std::string& field, const std::string& value, Removable& owner,
               DataAnanlytics::GiftCodesCallback callback) {
    TheSpreadsheet()->FindRows(giftCodeSheet, field, value, owner, [callback](const Spreadsheet::Rows& rows) {
        // A failed read is passed on as nullopt. A search without matches continues below and
        // gives an empty vector, so the callback can tell the two apart.
        if (!rows) return callback({});
        std::vector<ModelGiftCode> codes;
        // rowNumber isn't set here, so every entry leaves with its default of 1.
        for (const Json& row : *rows)
            codes.push_back({row["code"].Text(), ToCount(row["amountCoin"]), ToCount(row["amountGem"]),
                             ToCount(row["state"]), row["deviceID"].Text()});
        callback(codes);
    });
}
}  // namespace

void DataAnanlytics::OnSaveUserData(const PlayerInfo& player, Removable& owner,
                                    Spreadsheet::EditCallback callback) {
    Json row =
        Json::Object{{"email", player.email},    {"level", player.level},   {"coins", player.coins},
                     {"gems", player.gems},      {"device", player.device}, {"typeUser", player.typeUser},
                     {"version", player.version}};
    TheSpreadsheet()->AddRow(newsletterSheet, row, owner, std::move(callback));
}

void DataAnanlytics::OnGetGiftCode(const std::string& code, Removable& owner, GiftCodesCallback callback) {
    FindCodes("code", code, owner, std::move(callback));
}

void DataAnanlytics::OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodesCallback callback) {
    FindCodes("deviceID", deviceID, owner, std::move(callback));
}

void DataAnanlytics::OnUpdateGiftCode(const std::string& code, Removable& owner,
                                      Spreadsheet::EditCallback callback) {
    // State 1 means that the code is used.
    TheSpreadsheet()->UpdateRows(giftCodeSheet, "code", code, Json::Object{{"state", "1"}}, owner,
                                 std::move(callback));
}
