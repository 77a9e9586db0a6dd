#include "worldmap/ManageLevel.h"

#include "app/AudioManage.h"
#include "platform/device/Device.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ScrollView.h"
#include "platform/widgets/Text.h"
#include "popups/UIPopup.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/LevelProgress.h"
#include "state/NotificationCenter.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/Fireworks.h"
#include "worldmap/KeyLocks.h"
#include "worldmap/LevelAwards.h"
#include "worldmap/MapLand.h"
#include "worldmap/QuickPlay.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/TopBarMap.h"

REGISTER_COMPONENT(ManageLevel);

namespace {
constexpr int MapMusic = 9;
constexpr Vec2 AvatarAbove{0, 80};
constexpr float BesideButtons = 143;  // from the edge; any more, and a level and the next lock rarely both fit
constexpr int CelebratedLevels = 10;  // the last ones of a world

bool IsFirstWinNearTheEnd(const WorldProgress& now, int played) {
    return played > now.levels - CelebratedLevels && played == GameSetting.Num_Levels &&
           GameSetting.RankLevel == 1 && now.Stars(played) == 1;
}
}  // namespace

void ManageLevel::OnCreate() {
    world = land->world;
    KeyLocks::Load(world);
    const std::vector<Vec2>& places = land->LevelPlaces();
    LevelProgress::OpenLevel(world, 1);
    ConnectDB.InitStar();
    for (size_t i = 0; i < places.size(); ++i) {
        Node& node = TheStage().Spawn("map/level", *path);
        node.name = "level-" + std::to_string(i + 1);
        auto* level = node.Get<DragSelectLevel>();
        level->place = node.at = places[i];
        level->idLevel = static_cast<int>(i) + 1;
        Drag_Level.emplace_back(level);
    }
}

void ManageLevel::OnEnable() {
    for (const char* news : {"HasAnotherDeviceLogined", "ParcelWaits"})
        NotificationCenter.AddObserver(*this, news, [this](const Json&) { ReUpdateUI(); });
    NotificationCenter.AddObserver(*this, "PackArrived", [this](const Json&) { Redraw(); });
    static_cast<ShiftSetting&>(GameSetting) = {};  // no level is running here
    AudioManage::PlayAllAudio();
    AudioManage::PlayMusicSlot(MapMusic, true);
    OnUpdate();
}

// The land fills the screen; on screens taller than the drawing it is scaled up.
void ManageLevel::OnUpdate() {
    Vec2 screen = TheDevice().canvas;
    float larger = std::max(1.0f, screen.y / land->node().size.y);
    grid->node().scale = {larger, larger};
    grid->node().size = screen / larger;
}

void ManageLevel::OnStart() {
    CatchUpAwards(world);
    auto now = WorldProgress::Of(world);
    bool justWon = GameSetting.Num_LevelsTmp > 0 && GameSetting.Num_LevelsTmp == now.newest - 1;
    avatarAt = justWon ? now.newest - 1 : now.newest;
    avatar->at = Level(avatarAt)->place + AvatarAbove;
    avatar->SetActive(!LevelProgress::WasEntered(world + 1));  // else the player has moved on
    Scrollmap1(now.LevelToShow(GameSetting.Num_LevelsTmp));
    auto fireworks = FindComponent<Fireworks>();
    if (fireworks && IsFirstWinNearTheEnd(now, GameSetting.Num_LevelsTmp))
        After(1, "celebrate",
              [fireworks, at = Level(GameSetting.Num_LevelsTmp)->place] { fireworks->Celebrate(at); });
    GameSetting.LoginGame = GameSetting.SeclectMap = false;
    ReUpdateUI();
}

DragSelectLevel* ManageLevel::Level(int level) const {
    return level >= 1 && level <= static_cast<int>(Drag_Level.size())
               ? Drag_Level[static_cast<size_t>(level) - 1].Get()
               : nullptr;
}

void ManageLevel::Redraw() {
    auto now = WorldProgress::Of(world);
    for (auto& level : Drag_Level) level->Show(now);
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>()) place->Show(now);
    if (auto quickPlay = FindComponent<QuickPlay>()) quickPlay->Show(now);
    if (auto bar = TopBarMap::Instance()) bar->UpdateKey(), bar->UpdateCard();

    // The key counter hangs below the lock; at the end of the world it lies on the square.
    if (auto* lock = Level(now.lock))
        lockCounter->at = lock->place - Vec2{0, now.lock > now.levels ? 105.0f : 40.0f};
    if (auto* count = lockCounter->GetAll<Text>().front())
        count->Say(std::to_string(now.keys) + "/" + std::to_string(now.lock - 1));
}

// The marker walks on from the previous level if that one was just won.
void ManageLevel::WalkAvatar(const WorldProgress& now) {
    auto* next = Level(now.newest);
    if (!next || avatarAt == now.newest) return;
    avatarAt = now.newest;
    Animate(*avatar).MoveTo(next->place + AvatarAbove).Over(1);
}

// The left edge has no buttons before the third level.
void ManageLevel::Scrollmap1(int level, float seconds) {
    constexpr float NoButtons = 65;
    if (auto* its = Level(level))
        Show(its->node(), world == 1 && level < 3 ? NoButtons : BesideButtons, seconds);
}

void ManageLevel::ShowRestaurant(int restaurant, float seconds) {
    constexpr float WholeHouse = 400;
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>())
        if (place->restaurant == restaurant) Show(place->node(), WholeHouse, seconds);
}

// Centres `place`, or shifts it to the left until the next lock and the restaurant signs are clear of the
// buttons, too, as long as `place` stays `leftmost` from the edge.
void ManageLevel::Show(const Node& place, float leftmost, float seconds) {
    const Node& all = land->node();
    const float half = grid->node().size.x / 2, left = -all.pivot.x * all.size.x, scale = grid->node().scale.x;
    float middle = std::clamp(place.at.x, left + half, left + all.size.x - half);  // centre of the visible part
    auto alsoShow = [&](Vec2 other) {
        const float moved = other.x - half + BesideButtons / scale;
        if (moved <= place.at.x + half - leftmost / scale) middle = std::max(middle, moved);
    };
    if (auto* lock = Level(WorldProgress::Of(world).lock)) alsoShow(lock->place);
    for (auto* house : path->Parent()->GetAll<RestaurantPlace>())
        if (house->node().at.x < middle + half) alsoShow(house->node().at);
    grid->Show(place, seconds, {place.at.x - middle, 0});
}

void ManageLevel::ShowPlace(std::string_view name, float seconds) {
    if (Node* place = path->Parent()->Find(name)) grid->Show(*place, seconds);
}

void ManageLevel::OpenLevelScreen(int level) {
    auto* its = Level(level);
    if (!its) return;
    Scrollmap1(level, 0.5f);
    its->ClickButton();
}

void ManageLevel::GoOnAt(int level, UIPopup& from) {
    AudioManage::PlayButtonNormalClick();
    from.onClosed = [level] {
        if (auto path = ManageLevel::Instance(); path && level > 0) path->OpenLevelScreen(level);
    };
    from.HidePopup();
}

void ManageLevel::OnScrollToTarget() {
    auto now = WorldProgress::Of(world);
    if (int level = now.LevelToOpen(GameSetting.Num_LevelsTmp)) OpenLevelScreen(level);
    else Scrollmap1(now.newest, 0.5f);
}

void ManageLevel::EffectUnlock(int restaurant) {
    auto now = WorldProgress::Of(world);
    auto* spent = Level(now.lock - 10);
    Redraw();
    for (int level = now.lock - 9; spent && level <= std::min(now.lock, now.levels); ++level)
        Level(level)->Reveal(spent->place, 0.2f * static_cast<float>(level - now.lock + 10));
    for (auto* place : path->Parent()->GetAll<RestaurantPlace>())
        if (place->restaurant == restaurant) place->Open();
    ShowRestaurant(restaurant);
}

void ManageLevel::Fields(FieldList& f) {
    f("land", land);
    f("grid", grid);
    f("path", path);
    f("avatar", avatar);
    f("imgOvelay", imgOvelay);
    f("lockCounter", lockCounter);
}
