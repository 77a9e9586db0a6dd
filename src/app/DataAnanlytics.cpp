#include "app/DataAnanlytics.h"

namespace {
constexpr const char *giftCodeSheet = "GiftCode", *tableName = "UserInfo";

int Whole(const Json& value) { return static_cast<int>(std::clamp<int64_t>(value.Int(), 0, 1'000'000'000)); }

void FindCodes(const std::string& field, const std::string& value, Removable& owner,
               DataAnanlytics::GiftCodes answer) {
    TheSpreadsheet()->Find(giftCodeSheet, field, value, owner, [answer](const Spreadsheet::Rows& rows) {
        if (!rows) return answer({});
        std::vector<ModelGiftCode> codes;
        for (const Json& row : *rows)
            codes.push_back({row["code"].Text(), Whole(row["amountCoin"]), Whole(row["amountGem"]),
                             Whole(row["state"]), row["deviceID"].Text()});
        answer(codes);
    });
}
}  // namespace

void DataAnanlytics::OnSaveUserData(const PlayerInfo& player, Removable& owner, Spreadsheet::Written answer) {
    Json row =
        Json::Object{{"email", player.email},    {"level", player.level},   {"coins", player.coins},
                     {"gems", player.gems},      {"device", player.device}, {"typeUser", player.typeUser},
                     {"version", player.version}};
    TheSpreadsheet()->Create(tableName, row, owner, std::move(answer));
}

void DataAnanlytics::OnGetGiftCode(const std::string& code, Removable& owner, GiftCodes answer) {
    FindCodes("code", code, owner, std::move(answer));
}

void DataAnanlytics::OnCheckGiftCode(const std::string& deviceID, Removable& owner, GiftCodes answer) {
    FindCodes("deviceID", deviceID, owner, std::move(answer));
}

void DataAnanlytics::OnUpdateGiftCode(const std::string& code, Removable& owner, Spreadsheet::Written answer) {
    TheSpreadsheet()->Update(giftCodeSheet, "code", code, Json::Object{{"state", "1"}}, owner, std::move(answer));
}
