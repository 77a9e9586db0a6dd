#include "popups/RewardPopup.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Boosters.h"
#include "platform/draw/Particles.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "popups/BoosterBadges.h"
#include "popups/MiniTopbar.h"
#include "popups/Parts.h"
#include "ui_fx/FlyingRewards.h"

REGISTER_COMPONENT(RewardPopup);

namespace {
struct Currency {  // coins, gems, or minutes of unlimited hearts
    int Reward::*amount;
    const char* tile;      // the node that shows the amount
    const char* treasure;  // its picture in the box
    const char* wallet;    // where it flies to
    int maxPictures;       // how many pictures fly at most
};
constexpr Currency Currencies[]{{&Reward::coins, "tile", "treasure-coins", "wallet-coins", 8},
                                {&Reward::gems, "tile-2", "treasure-gems", "wallet-gems", 8},
                                {&Reward::heartMinutes, "tile-3", "treasure-hearts", "wallet-hearts", 1}};

// The player owns some boosters from the start. Before the first one is introduced, their number would only confuse,
// so a reward without boosters hides it.
bool IsAnyBoosterIntroduced() {
    for (int booster = 1; booster <= BoosterKindCount; ++booster)
        if (GetBooster(booster).IsIntroduced()) return true;
    return false;
}
}  // namespace

RewardPopup& RewardPopup::Open(const Reward& reward, PendingRewards pending, std::string_view titleTextKey) {
    auto& popup = dynamic_cast<RewardPopup&>(*OpenPopup("reward"));
    SetTextKey(popup, "title", titleTextKey);
    popup.Add(reward, std::move(pending));
    return popup;
}

void RewardPopup::Add(const Reward& more, PendingRewards pending) {
    for (const Currency& currency : Currencies) reward.*currency.amount += more.*currency.amount;
    for (auto [booster, amount] : more.boosters) reward.boosters[booster] += amount;
    allPending.push_back(std::move(pending));
    ShowAmounts();
}

void RewardPopup::ShowDoubleButton(std::function<void()> onClick) {
    onDouble = std::move(onClick);
    ShowPart(*this, "button-double", true);
}

void RewardPopup::ClickDouble() {
    if (isCollecting || !onDouble) return;
    AudioManage::PlayButtonClick();
    ShowPart(*this, "button-double", false);
    std::exchange(onDouble, {})();
}

// Shows only what the reward contains, on the tiles and in the box. Currencies and boosters have a row each. If
// only one of the rows is needed, it is centred.
void RewardPopup::ShowAmounts() {
    bool hasCurrency = false;
    for (const Currency& currency : Currencies) {
        int amount = reward.*currency.amount;
        std::string unit = currency.amount == &Reward::heartMinutes ? " " + Translate("Min") : "";
        ShowPart(*this, currency.tile, amount > 0);
        ShowPart(*this, currency.treasure, amount > 0);
        Part(*this, currency.tile).Find("number")->Get<Text>()->SetText(std::to_string(amount) + unit);
        hasCurrency |= amount > 0;
    }
    const bool hasBoosters = std::ranges::any_of(reward.boosters, [](auto& entry) { return entry.second > 0; });
    ShowPart(*this, "treasure-boosters", hasBoosters);
    if (hasBoosters) FillBoxWithBoosters(/*areAlone=*/!hasCurrency);
    constexpr float RowOffset = 46;  // from the centre, if there are two rows
    constexpr float HeightBelowCurrencies = 118, HeightWithoutCurrencies = 177;
    Node& boosterArea = Part(*this, "boosters");
    boosterArea.position.y = hasCurrency ? -RowOffset : 0;
    boosterArea.size.y = hasCurrency ? HeightBelowCurrencies : HeightWithoutCurrencies;
    ShowBoosterBadges(boosterArea, reward.boosters);
    Part(*this, "money").position.y = hasBoosters ? RowOffset : 0;
    // Two rows leave less room for the box: without this, its foot would show in the gap between two tiles.
    Part(*this, "gift").position.y = hasCurrency && hasBoosters ? 27 : 0;
    ShowPart(*this, "wallet-boosters", hasBoosters || IsAnyBoosterIntroduced());
}

// Fills the box from the middle outwards with as many boosters as fit: first one of each kind, then a second one
// of each kind that has more, and so on. The slot in the middle is above the currencies. One or two boosters alone leave
// it free, because they would float high above the empty box; a single one is centred.
void RewardPopup::FillBoxWithBoosters(bool areAlone) {
    std::vector<Node*> slots = Part(*this, "treasure-boosters").Children();
    std::ranges::sort(slots, {}, [](const Node* slot) { return std::abs(slot->position.x); });
    for (Node* slot : slots) slot->SetActive(false);
    int total = 0;
    for (auto [booster, amount] : reward.boosters) total += amount;
    auto nextSlot = slots.begin() + (areAlone && total <= 2 ? 1 : 0);
    Part(*this, "treasure-boosters").position.x = areAlone && total == 1 ? -(*nextSlot)->position.x : 0;
    for (int round = 1; round <= static_cast<int>(slots.size()); ++round)
        for (auto [booster, amount] : reward.boosters)
            if (amount >= round && nextSlot != slots.end()) {
                Node& slot = **nextSlot++;
                slot.SetActive(true);
                slot.Get<Image>()->SetPicture(GetBooster(booster).Icon());
            }
}

void RewardPopup::OnShow() { ShowAmounts(); }  // the reward is still empty: hides the samples of the template

void RewardPopup::ShowPopup(std::function<void()> callBack) {
    UIPopup::ShowPopup(std::move(callBack));
    Run(Unwrap());
}

// The box shakes twice, the lid flies off, and the contents pop up.
Task RewardPopup::Unwrap() {
    Node &closed = Part(*this, "gift-closed"), &lid = Part(*this, "gift-lid"), &rays = Part(*this, "rays");
    std::vector<std::pair<Node*, Vec2>> contents;
    for (const char* name :
         {"treasure", "halo", "sparkle", "sparkle-2", "sparkle-3", "sparkle-4", "amounts", "buttons"}) {
        Node& part = Part(*this, name);
        contents.emplace_back(&part, std::exchange(part.scale, Vec2{0, 0}));
    }
    float rayOpacity = std::exchange(rays.opacity, 0.0f);
    ShowPart(*this, "gift-box", false);
    lid.SetActive(false);
    Vec2 closedScale = std::exchange(closed.scale, Vec2{0, 0});
    Animate(closed).ScaleTo(closedScale).Over(0.35f).Ease(Ease::OutBack).RealTime();
    co_await RealSeconds(0.4f);
    for (int shake = 0; shake < 2; ++shake) {
        Tween tween = Animate(closed);
        for (float turn : {7.0f, -7.0f, 4.0f}) tween.TurnTo(turn).Over(0.05f).Next();
        tween.TurnTo(0).Over(0.05f).RealTime();
        co_await RealSeconds(0.3f);
    }

    AudioManage::PlayCongrat();
    closed.SetActive(false);
    ShowPart(*this, "gift-box", true);
    lid.SetActive(true);
    Vec2 lidPosition = std::exchange(lid.position, closed.position);
    float lidRotation = std::exchange(lid.rotation, 0.0f);
    Animate(lid).JumpTo(lidPosition, 50).TurnTo(lidRotation - 360).Over(0.6f).RealTime();
    Animate(rays).FadeAllTo(rayOpacity).Over(0.4f).RealTime();
    Animate(rays).TurnBy(-360).Over(45).Ease(Ease::Linear).Loop(Forever).RealTime();
    for (float side : {-260.0f, 260.0f}) Burst("confetti", node(), {side, 200}).node().scale = {1.6f, 1.6f};
    float delay = 0;
    for (auto [part, scale] : contents)
        Animate(*part).ScaleTo(scale).Over(0.4f).Delay(delay += 0.08f).Ease(Ease::OutBack).RealTime();
}

void RewardPopup::Collect() {
    if (std::exchange(isCollecting, true)) return;
    AudioManage::PlayButtonClick();
    Run(Claim());
}

Task RewardPopup::Claim() {
    Animate(Part(*this, "buttons")).ScaleTo(0).Over(0.2f).RealTime();
    Animate(Part(*this, "treasure")).ScaleTo(0).Over(0.4f).Ease(Ease::InQuad).RealTime();
    if (reward.gems > 0) AudioManage::PlayClickGem();
    else if (reward.coins > 0) AudioManage::PlayClickCoin();
    float flightSeconds = 0;
    auto fly = [&flightSeconds](const Node& picture, std::string_view wallet, int pictureCount) {
        flightSeconds = std::max(flightSeconds, FlyRewards({.picture = picture.Get<Image>()->picture.Name(),
                                                            .from = picture.CanvasPosition(),
                                                            .to = MiniTopbar::Instance()->PositionOf(wallet),
                                                            .pictureCount = pictureCount,
                                                            .scale = 0.8f}));
    };
    for (const Currency& currency : Currencies)
        if (int amount = reward.*currency.amount; amount > 0)
            fly(*Part(*this, currency.tile).Find("picture"), currency.wallet,
                std::min(amount, currency.maxPictures));
    for (auto [booster, amount] : reward.boosters)
        if (amount > 0) fly(Part(*this, "boosters/booster-" + std::to_string(booster)), "wallet-boosters", 1);
    co_await RealSeconds(flightSeconds);
    allPending.clear();  // grants them
    co_await RealSeconds(1);
    HidePopup();
}

void RewardPopup::OnClose() { allPending.clear(); }  // grants them if that hasn't happened yet

void RewardPopup::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Collect", &RewardPopup::Collect);
    f.Action("ClickDouble", &RewardPopup::ClickDouble);
}
