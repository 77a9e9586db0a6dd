#include "app/PendingRewards.h"

#include <algorithm>
#include <functional>

#include "app/MyFirebaseTracking.h"
#include "platform/base/Json.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AppHooks.h"
#include "state/GameData.h"
#include "state/ImmortalHeart.h"
#include "state/NotificationCenter.h"
#include "state/UserDataUtils.h"

namespace {
// Key of the record of pending rewards: {"last": 7, "owed": {"7": {"coins": 80, "reason": "ADD_COIN_WIN"}}}.
// "last" is the newest id, and "owed" holds the pending rewards by id. Ids are never reused, so a screen that grants
// its rewards late can't grant those of another screen. The record is synced with the game server, like the player's
// coins and gems.
constexpr const char* RecordKey = "OwedPrizes";

// Json::Int() also reads numbers from strings.
int ParseNumber(const std::string& text) { return static_cast<int>(Json(text).Int()); }

Json ReadRecord() { return Json::Parse(Storage().GetString(RecordKey)); }

// Writes with UserDataUtils, because Storage() alone wouldn't sync the record.
void WriteRecord(int last, const Json::Object& pending) {
    UserDataUtils::SetString(RecordKey, Json(Json::Object{{"last", last}, {"owed", pending}}).Serialize());
}

void GrantReward(const Reward& reward) {
    // The tracking functions also add the gems and coins. `false`: GrantIf() redraws the wallets later.
    if (reward.gems)
        MyFirebaseTracking::TrackGemChange(reward.reason, reward.desc, reward.detail, reward.gems, false);
    if (reward.coins)
        MyFirebaseTracking::TrackCoinChange(reward.reason, reward.desc, reward.detail, reward.coins, false);
    if (reward.heartMinutes) AddTimeInfinity(reward.heartMinutes);  // unlimited hearts
    for (auto [booster, count] : reward.boosters) {
        StoredBoosterCount& stored = GameData.BoosterCount(booster);
        stored = stored + count;
    }
}

// Grants the rewards for which `isSelected` returns true and removes them from the record, in one write.
std::vector<Reward> GrantIf(const std::function<bool(int id)>& isSelected) {
    std::vector<Reward> granted;
    // CallAndLogErrors() logs exceptions. None may escape, because a destructor calls this function.
    Stage::CallAndLogErrors(nullptr, [&] {
        Storage().Batch([&] {
            Json record = ReadRecord();
            Json::Object stillPending;
            for (auto& [id, reward] : record["owed"].Fields())
                if (isSelected(ParseNumber(id))) GrantReward(granted.emplace_back(Reward::FromJson(reward)));
                else stillPending.emplace_back(id, reward);
            if (granted.empty()) return;
            WriteRecord(static_cast<int>(record["last"].Int()), stillPending);
            TheStage().AtStepEnd([] {
                AppHooks.RedrawTopBarMap();
                AppHooks.RedrawMiniTopbar();
                NotificationCenter.PostNotification("BoostersChanged");
            });
        });
    });
    return granted;
}
}  // namespace

Json Reward::ToJson() const {
    Json json = Json::Object{};
    for (auto [name, number] : {std::pair{"coins", coins}, {"gems", gems}, {"heartMinutes", heartMinutes}})
        if (number != 0) json.Set(name, number);
    for (auto& [name, text] :
         {std::pair{"reason", &reason}, {"desc", &desc}, {"detail", &detail}, {"transaction", &transaction}})
        if (!text->empty()) json.Set(name, *text);
    Json counts = Json::Object{};
    for (auto [booster, number] : boosters) counts.Set(std::to_string(booster), number);
    if (!boosters.empty()) json.Set("boosters", counts);
    return json;
}

Reward Reward::FromJson(const Json& json) {
    auto number = [&](const char* name) { return static_cast<int>(json[name].Int()); };
    Reward reward{.coins = number("coins"),
                  .gems = number("gems"),
                  .heartMinutes = number("heartMinutes"),
                  .reason = json["reason"].Text(),
                  .desc = json["desc"].Text(),
                  .detail = json["detail"].Text(),
                  .transaction = json["transaction"].Text()};
    for (auto& [booster, count] : json["boosters"].Fields())
        reward.boosters[ParseNumber(booster)] = static_cast<int>(count.Int());
    return reward;
}

void PendingRewards::Add(const Reward& reward) {
    Storage().Batch([&] {
        Json record = ReadRecord();
        int id = static_cast<int>(record["last"].Int()) + 1;
        Json::Object rewards = record["owed"].Fields();
        rewards.emplace_back(std::to_string(id), reward.ToJson());
        WriteRecord(id, rewards);
        ids.push_back(id);
    });
}

void PendingRewards::Grant() {
    if (ids.empty()) return;
    auto idsToGrant = std::exchange(ids, {});
    GrantIf([&](int id) { return std::ranges::count(idsToGrant, id) > 0; });
}

std::vector<Reward> PendingRewards::GrantAll() {
    return GrantIf([](int) { return true; });
}
