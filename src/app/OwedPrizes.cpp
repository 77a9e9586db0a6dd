/*
 * Keeps prizes in a stored JSON record from the moment they are owed until they are paid. Owe()
 * files a prize under a new number and remembers that number in the object. Pay() selects the
 * object's own numbers and PayAll() selects everything; both go through PayIf(), which pays the
 * selected entries and rewrites the record without them in the same batch.
 */
#include "app/OwedPrizes.h"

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
// {"last": 7, "owed": {"7": {"coins": 80, "reason": "ADD_COIN_WIN"}}}. Numbers are never reused, so a screen that
// pays late can't pay another screen's prize. The record is synced to the game server like the balance it belongs to.
constexpr const char* Key = "OwedPrizes";

int ParseNumber(const std::string& text) { return static_cast<int>(Json(text).Int()); }

Json ReadRecord() { return Json::Parse(Storage().GetString(Key)); }

// Goes through UserDataUtils, because a write to Storage() alone wouldn't be synced.
void WriteRecord(int last, const Json::Object& owed) {
    UserDataUtils::SetString(Key, Json(Json::Object{{"last", last}, {"owed", owed}}).Write());
}

// The tracking functions also change the balance. They get `false` because PayIf() redraws the
// wallets once, after all prizes.
void PayPrize(const Prize& prize) {
    if (prize.gems)
        MyFirebaseTracking::TrackGemChange(prize.reason, prize.desc, prize.detail, prize.gems, false);
    if (prize.coins)
        MyFirebaseTracking::TrackCoinChange(prize.reason, prize.desc, prize.detail, prize.coins, false);
    if (prize.heartMinutes) AddTimeInfinity(prize.heartMinutes);
    for (auto [booster, count] : prize.boosters) {
        StoredCount& stored = GameData.BoosterCount(booster);
        stored = stored + count;
    }
}

// Pays the prizes for which `isSelected` is true and removes them from the record, in one write.
std::vector<Prize> PayIf(const std::function<bool(int number)>& isSelected) {
    std::vector<Prize> paid;
    // The destructor of OwedPrizes also leads here, and an exception that escaped from it would
    // end the program.
    Stage::Guard(nullptr, [&] {
        Storage().Batch([&] {
            Json record = ReadRecord();
            Json::Object left;
            for (auto& [number, prize] : record["owed"].Fields())
                if (isSelected(ParseNumber(number))) PayPrize(paid.emplace_back(Prize::FromJson(prize)));
                else left.emplace_back(number, prize);
            // Nothing was selected, so there is nothing to write or redraw.
            if (left.size() == record["owed"].Fields().size()) return;
            // "last" is kept even when no prize is left: after number 7 is paid, the next prize
            // gets 8.
            WriteRecord(static_cast<int>(record["last"].Int()), left);
            TheStage().AtStepEnd([] {
                AppHooks.RedrawTopBarMap(), AppHooks.RedrawMiniTopbar();
                NotificationCenter.PostNotification("BoostersChanged");
            });
        });
    });
    return paid;
}
}  // namespace

// Leaves out zeros and empty texts, which FromJson() reads back as such: 80 coins without a reason
// become {"coins": 80}.
Json Prize::ToJson() const {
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

Prize Prize::FromJson(const Json& json) {
    auto number = [&](const char* name) { return static_cast<int>(json[name].Int()); };
    Prize prize{.coins = number("coins"),
                .gems = number("gems"),
                .heartMinutes = number("heartMinutes"),
                .reason = json["reason"].Text(),
                .desc = json["desc"].Text(),
                .detail = json["detail"].Text(),
                .transaction = json["transaction"].Text()};
    for (auto& [booster, count] : json["boosters"].Fields())
        prize.boosters[ParseNumber(booster)] = static_cast<int>(count.Int());
    return prize;
}

void OwedPrizes::Owe(const Prize& prize) {
    Storage().Batch([&] {
        Json record = ReadRecord();
        // Without a record, "last" reads as 0, so the first prize gets number 1.
        int number = static_cast<int>(record["last"].Int()) + 1;
        Json::Object prizes = record["owed"].Fields();
        prizes.emplace_back(std::to_string(number), prize.ToJson());
        WriteRecord(number, prizes);
        owed.push_back(number);
    });
}

void OwedPrizes::Pay() {
    if (owed.empty()) return;
    // The list is emptied before paying, so a second call, such as the destructor's, finds nothing
    // to do.
    auto numbers = std::exchange(owed, {});
    // Numbers that PayAll() has already paid are no longer in the record and match nothing.
    PayIf([&](int number) { return std::ranges::count(numbers, number) > 0; });
}

std::vector<Prize> OwedPrizes::PayAll() {
    return PayIf([](int) { return true; });
}
