#include "worldmap/ManageLevel.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ScrollView.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/Achievements.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/NotificationCenter.h"
#include "state/Restaurants.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/Fireworks.h"
#include "worldmap/KeyGates.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/MapLand.h"
#include "worldmap/QuickPlay.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/TopBarMap.h"

REGISTER_COMPONENT(ManageLevel);

namespace {
constexpr Vec2 AvatarOffset{0, 34};  // from a level to the tip of the avatar's pin
// A level this far from the left or right edge of the screen is just clear of the buttons there. With a larger
// margin, two neighbouring gates would often not fit between the buttons.
constexpr float ButtonMargin = 143;
// The last levels of a world. If its map has fireworks, the first win of each of these levels launches some.
constexpr int CelebratedLevels = 10;

// The avatar walks to the next level with a large hop and a small one. It has landed from the large one when the
// level's screen opens, which is after half a second.
constexpr float WalkSeconds = 1;
struct HopPose {
    float height;
    Vec2 scale;
    float seconds;  // from the previous pose to this one
    Ease ease;
};
constexpr HopPose Hops[]{{44, {0.92f, 1.12f}, 0.22f, Ease::OutQuad},  // jumps
                         {0, {0.9f, 1.14f}, 0.22f, Ease::InQuad},     // falls
                         {0, {1.2f, 0.78f}, 0.07f, Ease::OutQuad},    // lands
                         {12, {0.96f, 1.08f}, 0.13f, Ease::OutQuad},  // the same, smaller
                         {0, {0.98f, 1.04f}, 0.12f, Ease::InQuad},
                         {0, {1.08f, 0.92f}, 0.07f, Ease::OutQuad},
                         {0, {1, 1}, 0.17f, Ease::InOutSine}};  // at rest

// The buttons at the left edge appear at level 3 of the first world. Levels 1 and 2 can be closer to that edge.
float LeftMargin(int world, int level) {
    constexpr float NoButtonMargin = 65;
    return world == 1 && level < 3 ? NoButtonMargin : ButtonMargin;
}

// True if the player has just won one of the last levels for the first time. Num_Levels is the level they chose,
// RankLevel the star they played for.
bool IsFirstWinNearTheEnd(const WorldProgress& progress, int level) {
    return level > progress.levelCount - CelebratedLevels && level == GameSetting.Num_Levels &&
           GameSetting.RankLevel == 1 && progress.Stars(level) == 1;
}
}  // namespace

void ManageLevel::OnCreate() {
    world = land->world;
    KeyGates::EnterWorld(world);
    const std::vector<Vec2>& positions = land->LevelPositions();
    LevelProgress::UnlockLevelsUpTo(world, 1);  // for the first visit to this world
    ConnectDB.InitStar();                       // copies this world's stars to GameSetting
    for (size_t i = 0; i < positions.size(); ++i) {
        Node& node = TheStage().Spawn("map/level", *path);
        node.name = "level-" + std::to_string(i + 1);
        auto* level = node.Get<DragSelectLevel>();
        level->mapPosition = node.position = positions[i];
        level->idLevel = static_cast<int>(i) + 1;
        Drag_Level.emplace_back(level);
    }
}

void ManageLevel::OnEnable() {
    for (const char* notification : {"HasAnotherDeviceLogined", "RewardsQueued"})
        NotificationCenter.AddObserver(*this, notification, [this](const Json&) { ReUpdateUI(); });
    NotificationCenter.AddObserver(*this, "PackArrived", [this](const Json&) { ShowProgress(); });
    static_cast<ShiftSetting&>(GameSetting) = {};  // resets the counters and flags of the level just played
    AudioManage::PlayAllAudio();
    AudioManage::PlayMapMusic();
    OnUpdate();  // sets the scale before the map is drawn for the first time
}

void ManageLevel::OnUpdate() {
    // Keeps the screen filled: if it is taller than the landscape, the landscape is scaled up.
    Vec2 screen = TheDevice().canvasSize;
    float scale = std::max(1.0f, screen.y / land->node().size.y);
    grid->node().scale = {scale, scale};
    grid->node().size = screen / scale;
    // Otherwise the player could drag what a tutorial highlights off the screen, and everything else is blocked.
    grid->blockMove = GameSetting.isInTutorial;
}

void ManageLevel::OnStart() {
    GiveMissingAwards();
    auto progress = WorldProgress::Of(world);
    const int lastPlayed = GameSetting.LastPlayedLevel();
    bool cameFromPreviousLevel = lastPlayed > 0 && lastPlayed == progress.currentLevel - 1;
    avatarLevel = cameFromPreviousLevel ? progress.currentLevel - 1 : progress.currentLevel;
    avatar->position = LevelButton(avatarLevel)->mapPosition + AvatarOffset;
    const bool hasMovedOn = LevelProgress::HasEnteredWorld(world + 1);
    avatar->SetActive(!hasMovedOn);  // the avatar is in the next world now
    Scrollmap1(progress.LevelToScrollTo(lastPlayed));
    auto fireworks = FindComponent<Fireworks>();
    if (fireworks && IsFirstWinNearTheEnd(progress, lastPlayed))
        After(1, "celebrate", [fireworks, position = LevelButton(lastPlayed)->mapPosition] {
            fireworks->LaunchNearest(position);
        });
    GameSetting.LoginGame = GameSetting.SeclectMap = false;  // nothing reads these two at present
    CountDayPlayed();
    ReUpdateUI();
}

Ref<DragSelectLevel> ManageLevel::LevelButton(int level) const {
    return level >= 1 && level <= static_cast<int>(Drag_Level.size())
               ? Drag_Level[static_cast<size_t>(level) - 1]
               : nullptr;
}

void ManageLevel::ShowProgress() {
    auto progress = WorldProgress::Of(world);
    for (auto& level : Drag_Level) level->Show(progress);
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>()) place->Show(progress);
    if (auto quickPlay = FindComponent<QuickPlay>()) quickPlay->Show(progress);
    if (auto bar = TopBarMap::Instance()) {
        bar->UpdateKey();
        bar->UpdateCard();
    }

    // The key counter hangs below the gate, and lower at the larger gate at the end of the world.
    if (auto gate = LevelButton(progress.nextGate))
        gateCounter->position =
            gate->mapPosition - Vec2{0, progress.nextGate > progress.levelCount ? 105.0f : 40.0f};
    const int neededKeys = progress.nextGate - 1;  // those of all levels before the gate
    if (auto* count = gateCounter->GetAll<Text>().front())
        count->SetText(std::to_string(progress.keyCount) + "/" + std::to_string(neededKeys));
}

// Moves the avatar to the current level.
void ManageLevel::WalkAvatar(const WorldProgress& progress) {
    auto next = LevelButton(progress.currentLevel);
    if (!next || avatarLevel == progress.currentLevel) return;
    avatarLevel = progress.currentLevel;
    Animate(*avatar).MoveTo(next->mapPosition + AvatarOffset).Over(WalkSeconds);
    StopTweens(*avatarPin);  // if it is still in the air, it hops on from there
    Tween hop = Animate(*avatarPin);
    for (const HopPose& pose : Hops)  // the last Next() begins a segment that does nothing
        hop.MoveToY(pose.height).ScaleTo(pose.scale).Over(pose.seconds).Ease(pose.ease).Next();
}

// At the current level, also shows the previous one, where the key and the avatar set off after a win. Only behind a
// gate, the new levels need that space.
void ManageLevel::Scrollmap1(int level, float seconds) {
    const bool isCurrent = level == WorldProgress::Of(world).currentLevel,
               isBehindGate = level % LevelsBetweenGates == 1;  // or the first level of the world
    const int firstLevel = isCurrent && !isBehindGate ? level - 1 : level;
    if (auto button = LevelButton(level))
        ScrollTo(button->node(), MarginToShow(firstLevel, button->node()), seconds);
}

void ManageLevel::ScrollToRestaurant(int restaurant, float seconds) {
    constexpr float HouseMargin = 400;  // keeps the whole building in view
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>()) {
        if (place->restaurant != restaurant) continue;
        // Narrow screens have no space for both the first level and the next gate. The player needs the level.
        const int firstLevel = FindRestaurant(restaurant)->firstLevel;
        ScrollTo(place->node(), std::max(HouseMargin, MarginToShow(firstLevel, place->node())), seconds);
    }
}

// Returns the left margin that ScrollTo needs to show not only `target`, but also a level to the left of it.
float ManageLevel::MarginToShow(int level, const Node& target) const {
    const float distance = target.position.x - LevelButton(level)->mapPosition.x;
    return distance * grid->node().scale.x + LeftMargin(world, level);
}

// Centres `target`, then scrolls on until the next gate and the restaurants in view are clear of the buttons
// at the right edge, but keeps `target` `leftMargin` away from the left one.
void ManageLevel::ScrollTo(const Node& target, float leftMargin, float seconds) {
    const Node& map = land->node();
    const float half = grid->node().size.x / 2, left = -map.pivot.x * map.size.x,
                scale = grid->node().scale.x, maxCentre = target.position.x + half - leftMargin / scale;
    // The middle of the visible part.
    float centre = std::clamp(std::min(target.position.x, maxCentre), left + half, left + map.size.x - half);
    auto alsoShow = [&](Vec2 position) {
        const float minCentre = position.x - half + ButtonMargin / scale;
        if (minCentre <= maxCentre) centre = std::max(centre, minCentre);
    };
    if (auto gate = LevelButton(WorldProgress::Of(world).nextGate)) alsoShow(gate->mapPosition);
    for (auto* restaurant : path->Parent()->GetAll<RestaurantPlace>())
        if (restaurant->node().position.x < centre + half) alsoShow(restaurant->node().position);
    const Vec2 offsetFromMiddle{target.position.x - centre, 0};
    grid->ScrollTo(target, seconds, offsetFromMiddle);
}

void ManageLevel::ScrollToNode(std::string_view name, float seconds) {
    if (Node* target = path->Parent()->Find(name)) grid->ScrollTo(*target, seconds);
}

void ManageLevel::OpenLevelScreen(int level) {
    auto button = LevelButton(level);
    if (!button) return;
    Scrollmap1(level, 0.5f);
    button->ClickButton();
}

void ManageLevel::CloseAndOpenLevel(int level, UIPopup& popup) {
    AudioManage::PlayButtonNormalClick();
    popup.onClosed = [level] {
        if (auto map = ManageLevel::Instance(); map && level > 0) map->OpenLevelScreen(level);
    };
    popup.HidePopup();
}

void ManageLevel::EffectUnlock(int restaurant) {
    auto progress = WorldProgress::Of(world);
    // A gate has the number of the first level behind it, and `nextGate` is already the gate after the opened one.
    // When the first restaurant of a world opens, there is no gate, and `openedGate` is level 1.
    const int openedGate = progress.nextGate - LevelsBetweenGates;
    auto gateButton = LevelButton(openedGate);
    ShowProgress();
    for (int level = openedGate + 1; gateButton && level <= std::min(progress.nextGate, progress.levelCount);
         ++level) {
        Tween flight =
            LevelButton(level)->Reveal(gateButton->mapPosition, 0.2f * static_cast<float>(level - openedGate));
        lastLevelFlight = flight;
        if (level < progress.nextGate) continue;
        gateCounter->scale = {0, 0};  // until the next gate has landed above it
        flight.Next(*gateCounter).ScaleTo(1).Over(0.2f).Ease(Ease::OutBack);
    }
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>())
        if (place->restaurant == restaurant) place->AnimateOpening();
    if (restaurant) return ScrollToRestaurant(restaurant);
    auto nextGateButton = LevelButton(progress.nextGate);
    if (!gateButton || !nextGateButton) return;
    // The new levels are centred. If the screen is too narrow for them, the opened gate moves to its left edge.
    const float halfPath = (nextGateButton->mapPosition.x - gateButton->mapPosition.x) / 2,
                halfScreen = grid->node().size.x / 2 - ButtonMargin / grid->node().scale.x;
    grid->ScrollTo(gateButton->node(), 0.5f, {-std::min(halfPath, halfScreen), 0});
}

void ManageLevel::Fields(FieldList& f) {
    f("land", land);
    f("grid", grid);
    f("path", path);
    f("avatar", avatar);
    f("avatarPin", avatarPin);
    f("imgOvelay", imgOvelay);
    f("lockCounter", gateCounter);
}
