#include "app/OwedPrizes.h"

#include "app/MyFirebaseTracking.h"
#include "platform/base/Json.h"
#include "platform/scene/Stage.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameData.h"
#include "state/ImmortalHeart.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"

namespace {
// {"last": 7, "owed": {"7": {"coins": 80, "reason": "ADD_COIN_WIN"}}}. Numbers are never reused, so a screen that
// pays late can't pay another screen's prize. The record is synced to the game server like the balance it belongs to.
constexpr const char* Key = "OwedPrizes";

int NumberOf(const std::string& text) { return static_cast<int>(Json(text).Int()); }

Json Record() { return Json::Parse(Store().GetString(Key)); }

void Write(int last, const Json::Object& owed) {
    UserDataUtils::SetString(Key, Json(Json::Object{{"last", last}, {"owed", owed}}).Write());
}

void Give(const Prize& prize) {
    if (prize.gems)
        MyFirebaseTracking::TrackGemChange(prize.reason, prize.desc, prize.detail, prize.gems, false);
    if (prize.coins)
        MyFirebaseTracking::TrackCoinChange(prize.reason, prize.desc, prize.detail, prize.coins, false);
    if (prize.heartMinutes) AddTimeInfinity(prize.heartMinutes);
    for (auto [booster, more] : prize.boosters) {
        StoredCount& held = GameData.Booster(booster);
        held = held + more;
    }
}

// Pays the prizes for which `isMeant` is true and removes them from the record, in one write.
std::vector<Prize> PayThose(const std::function<bool(int number)>& isMeant) {
    std::vector<Prize> paid;
    Stage::Guard(nullptr, [&] {
        Store().Batch([&] {
            Json record = Record();
            Json::Object left;
            for (auto& [number, prize] : record["owed"].Fields())
                if (isMeant(NumberOf(number))) Give(paid.emplace_back(Prize::Read(prize)));
                else left.emplace_back(number, prize);
            if (left.size() == record["owed"].Fields().size()) return;
            Write(static_cast<int>(record["last"].Int()), left);
            TheStage().AtStepEnd([] {
                Outside.RedrawTopBarMap(), Outside.RedrawMiniTopbar();
                NotificationCenter.PostNotification("BoostersChanged");
            });
        });
    });
    return paid;
}
}  // namespace

Json Prize::Noted() const {
    Json noted = Json::Object{};
    for (auto [name, number] : {std::pair{"coins", coins}, {"gems", gems}, {"heartMinutes", heartMinutes}})
        if (number != 0) noted.Set(name, number);
    for (auto& [name, text] :
         {std::pair{"reason", &reason}, {"desc", &desc}, {"detail", &detail}, {"transaction", &transaction}})
        if (!text->empty()) noted.Set(name, *text);
    Json helpers = Json::Object{};
    for (auto [booster, number] : boosters) helpers.Set(std::to_string(booster), number);
    if (!boosters.empty()) noted.Set("boosters", helpers);
    return noted;
}

Prize Prize::Read(const Json& noted) {
    auto number = [&](const char* name) { return static_cast<int>(noted[name].Int()); };
    Prize prize{.coins = number("coins"),
                .gems = number("gems"),
                .heartMinutes = number("heartMinutes"),
                .reason = noted["reason"].Text(),
                .desc = noted["desc"].Text(),
                .detail = noted["detail"].Text(),
                .transaction = noted["transaction"].Text()};
    for (auto& [booster, more] : noted["boosters"].Fields())
        prize.boosters[NumberOf(booster)] = static_cast<int>(more.Int());
    return prize;
}

void OwedPrizes::Owe(const Prize& prize) {
    Store().Batch([&] {
        Json record = Record();
        int number = static_cast<int>(record["last"].Int()) + 1;
        Json::Object all = record["owed"].Fields();
        all.emplace_back(std::to_string(number), prize.Noted());
        Write(number, all);
        owed.push_back(number);
    });
}

void OwedPrizes::Pay() {
    if (owed.empty()) return;
    auto numbers = std::exchange(owed, {});
    PayThose([&](int number) { return std::ranges::count(numbers, number) > 0; });
}

std::vector<Prize> OwedPrizes::PayAll() {
    return PayThose([](int) { return true; });
}
