#include "worldmap/screens/Farewell.h"

#include <algorithm>
#include <string>
#include <tuple>
#include <utility>

#include "app/AudioManage.h"
#include "platform/motion/Tween.h"
#include "platform/storage/KeyValueStore.h"
#include "popups/Parts.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"
#include "state/UserDataUtils.h"
#include "worldmap/Fireworks.h"
#include "worldmap/WorldProgress.h"

REGISTER_COMPONENT(Farewell);

namespace {
constexpr const char* AllStarsPartyShownKey = "ThankedForAllStars";
}

bool Farewell::HasAllStars() {
    return std::ranges::all_of(Worlds,
                               [](const World& world) { return WorldProgress::Of(world.id).HasAllStars(); });
}

bool Farewell::WasAllStarsPartyShown() { return Storage().HasKey(AllStarsPartyShownKey); }

void Farewell::OnShow() {
    Letter::OnShow();
    // Letter::OnShow has set onClosed to open the list of worlds. Only the end of a world should lead there, but
    // this popup also opens when the player has won all stars.
    const bool isEndOfWorld = Storage().HasKey(PendingKey(GameSetting.IDWorldMap));
    if (!isEndOfWorld) onClosed = {};
    if (HasAllStars()) SetTextKey(*this, "text-FarewellText", "FarewellStars");
    int wonStars = 0, allStars = 0;
    for (const World& world : Worlds) {
        wonStars += WorldProgress::Of(world.id).WonStars();
        allStars += 3 * world.levelCount;
    }
    SetText(*this, "stars", std::to_string(wonStars) + " / " + std::to_string(allStars));
    AnimateFiguresIn();
    LightFireworks();
    After(0.7f, "bang", &AudioManage::PlayDecorate);  // when the first rockets have climbed and burst
    After(RealSeconds(0.45f), "cheer", &AudioManage::PlayCongrat);
}

void Farewell::OnClose() {
    Letter::OnClose();
    if (HasAllStars()) UserDataUtils::SetInt(AllStarsPartyShownKey, 1);
}

// The chef and the guests jump in from below, one after the other. The trophy appears with the last guest.
void Farewell::AnimateFiguresIn() {
    float delay = 0.35f;  // the panel in front of the figures opens first
    for (const char* name :
         {"chef", "guest-1", "guest-2", "guest-3", "guest-4", "guest-5", "guest-6", "guest-7"})
        JumpIn(Part(*this, name), delay += 0.08f);
    Node& trophy = Part(*this, "cup");
    const Vec2 scale = std::exchange(trophy.scale, Vec2{0, 0});
    Animate(trophy).ScaleTo(scale).Over(0.5f).Delay(delay).Ease(Ease::OutBack).RealTime();
    Animate(Part(*this, "rays")).TurnBy(-360).Over(45).Ease(Ease::Linear).Loop(Forever).RealTime();
}

// The pictures belong to the pack "map3" with the map of world 2. If it isn't installed, there are no fireworks.
void Farewell::LightFireworks() {
    auto& fireworks = Part(*this, "fireworks").Add<Fireworks>();
    fireworks.risingRocket = Picture::TryFind("map3/parts/firework-rise");
    for (auto [colour, position, scale] : {std::tuple{"gold", Vec2{-520, 230}, 1.2f},
                                           {"pink", {-330, 250}, 1.0f},
                                           {"teal", {-210, 190}, 0.8f},
                                           {"lilac", {230, 210}, 0.9f},
                                           {"gold", {370, 240}, 1.1f},
                                           {"pink", {540, 220}, 1.2f}})
        if (Picture burst = Picture::TryFind(std::string("map3/parts/firework-") + colour))
            fireworks.rockets.push_back({burst, position, scale});
    Run(RepeatFireworks(Ref(&fireworks)));
}

// Sets off fireworks on the left and on the right in turn.
Task Farewell::RepeatFireworks(Ref<Fireworks> fireworks) {
    for (float x = -400; fireworks; x = -x) {
        fireworks->LaunchNearest({x, 0});
        co_await Seconds(1.5f);
    }
}
