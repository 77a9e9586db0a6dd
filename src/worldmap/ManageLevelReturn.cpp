// The part of ManageLevel that runs when the player returns to the map.
#include <algorithm>
#include <string_view>
#include <utility>

#include "app/AudioManage.h"
#include "app/ProcessLoading.h"
#include "meta/Achievement.h"
#include "platform/scene/Stage.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/ScrollView.h"
#include "popups/StrayTaps.h"
#include "popups/UIPopup.h"
#include "state/AppHooks.h"
#include "state/GameSetting.h"
#include "state/LimitedOffer.h"
#include "state/StoredKeys.h"
#include "tutorials/TutorialHC.h"
#include "ui_fx/EffectFlyCoinGem.h"
#include "ui_fx/FlyingRewards.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/DueScreens.h"
#include "worldmap/LstBtnRightManage.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"

namespace {
constexpr float SettleSeconds = 0.5f;  // a pause before the rewards and before each screen

// Some rows of DueScreens.cpp open no screen, but start a tutorial on the map.
struct MapTutorial {
    std::string_view screen;
    const char* key;   // the tutorial's name, which is stored when it is finished
    const char* node;  // the map scrolls to this node first
};
constexpr MapTutorial Tutorials[]{{"tutorial-cupcakes", CupcakeTutorialKey, "cupcake-truck"},
                                  {"tutorial-replay", ReplayTutorialKey, "level-7"}};

const MapTutorial* FindTutorial(std::string_view screen) {
    auto found = std::ranges::find(Tutorials, screen, &MapTutorial::screen);
    return found == std::end(Tutorials) ? nullptr : found;
}

// Tells the story of the resort, asks for the player's name and shows the way there. A player who has already
// given a name knows the story.
void BeginResortTutorial() {
    auto beginTutorial = [] { TutorialHC::BeginOnMap(ResortTutorialKey); };
    if (Storage().HasKey(PlayerNameKey)) return beginTutorial();
    OpenPopup("tutorial-resort")->onClosed = [beginTutorial] { OpenPopup("name")->onClosed = beginTutorial; };
}

// Whether a screen can open now. A popup that is still closing counts as open, because another may follow it.
// Behind the loading screen, the player would miss whatever opens.
bool IsMapFree() {
    const bool hasPopup = !TheStage().Root().GetAllActive<UIPopup>().empty();
    return !hasPopup && !TutorialHC::Instance() && !AppHooks.IsAdActive() && !ProcessLoading::IsLoading();
}
}  // namespace

void ManageLevel::ReUpdateUI() {
    returnSequence.Stop();
    returnSequence = Run(RunReturnSequence());
}

Task ManageLevel::RunReturnSequence() {
    TapBlocker::Hold tapsBlocked(*imgOvelay);
    ShowProgress();
    co_await RealSeconds(SettleSeconds);
    const TaskHandle gemFlight = Run(FeedPiggyBank());  // at the same time as the key and the card
    co_await ShowReward(WonItem::Key);
    co_await ShowReward(WonItem::Card);
    const Until haveGemsLanded([gemFlight] { return !gemFlight.IsRunning(); });
    co_await haveGemsLanded;
    tapsBlocked.Release();
    WalkAvatar(WorldProgress::Of(world));
    const Until untilMapIsFree(&IsMapFree);
    const Until haveLevelsLanded([this] { return !lastLevelFlight.IsRunning(); });
    for (;;) {
        co_await RealSeconds(SettleSeconds);
        co_await haveLevelsLanded;
        const DueScreen* due = IsMapFree() ? NextDueScreen() : nullptr;
        if (due && due->delaySeconds > 0) co_await RealSeconds(due->delaySeconds);
        if (!IsMapFree()) mayOpenLevel = false;  // the player is doing something else
        else if (!due) break;
        else if (due == NextDueScreen()) OpenDueScreen(*due);  // still due after the delay
        co_await untilMapIsFree;
    }
    if (auto bar = TopBarMap::Instance()) bar->ReportLostHeart();
    const int level = LevelToAutoOpen();
    mayOpenLevel = GameSetting.FromTitleOrResort() = false;
    if (level == 0) co_return;
    OpenLevelScreen(level);
    PassTapsWhileOpening(TopPopup());  // the player may still tap something else on the map
}

bool ManageLevel::PostponeLevel() {
    const DueScreen* due = returnSequence.IsRunning() && IsMapFree() ? NextDueScreen() : nullptr;
    if (!due || due->kind == DueScreen::Offer) return false;
    mayOpenLevel = true;  // the tap has just forbidden it
    return true;
}

int ManageLevel::LevelToAutoOpen() const {
    if (!mayOpenLevel || GameSetting.FromTitleOrResort()) return 0;
    return WorldProgress::Of(world).LevelToOpen(GameSetting.LastPlayedLevel());
}

bool ManageLevel::HasMoreScreensDue() const {
    if (!returnSequence.IsRunning() || TutorialHC::Instance()) return false;
    // The map's bars stay hidden between two screens, but not before a delayed one or a tutorial on the map.
    if (const DueScreen* due = dueScreens.Next(MapVisit::Current()))
        return due->delaySeconds == 0 && !FindTutorial(due->screen);
    return LevelToAutoOpen() > 0;
}

// If the last win brought a key or card, flies it from the level that was won to the counter on the top bar.
Task ManageLevel::ShowReward(WonItem item) {
    const bool isKey = item == WonItem::Key;
    auto bar = TopBarMap::Instance();
    auto level = LevelButton(GameSetting.Num_Levels);
    bool hasNewItem = std::exchange(isKey ? GameSetting.isShowKey : GameSetting.isShowCard, false);
    if (!hasNewItem || !bar || !level) co_return;
    const Node& counter = isKey ? *bar->imgKey : *bar->imgCard;
    RewardFlight flight{.picture = isKey ? "map1/parts/fly-key" : "map1/parts/fly-card",
                        .from = level->node().CanvasPosition(),
                        .to = counter.CanvasPosition(),
                        .scale = 1.2f};
    const float flightSeconds = FlyRewards(flight);
    co_await RealSeconds(flightSeconds);
    AudioManage::PlayCollectKey();
    if (!bar) co_return;
    if (isKey) bar->PlayAnimationKey();
    else bar->PlayAnimationCard();
}

// If the last win added gems to the piggy bank, flies them from the level that was won to the piggy bank's button.
Task ManageLevel::FeedPiggyBank() {
    auto offers = LstBtnRightManage::Instance();
    auto level = LevelButton(GameSetting.Num_Levels);
    bool hasNewGems = std::exchange(GameSetting.CollectPiggy, false);
    Node* piggy = offers ? offers->PiggyButton() : nullptr;
    if (!hasNewGems || !piggy || !level) co_return;
    constexpr int GemPicture = 1;  // index into EffectFlyCoinGem's list of pictures
    const float flightSeconds = Get<EffectFlyCoinGem>()->PlayEffect2(GemPicture, level->node(), *piggy);
    co_await RealSeconds(flightSeconds);
    if (offers) offers->CountUpPiggyGems();
}

const DueScreen* ManageLevel::NextDueScreen() {
    MapVisit visit = MapVisit::Current();
    // If the limited offer can't be shown now, it is dropped until the next start of the game. The helper pack and
    // the piggy bank can be offered instead.
    if (visit.isLimitedOfferDue && !visit.HasLimitedOffer()) {
        LimitedOffer::Drop();
        visit.isLimitedOfferDue = false;
    }
    if (visit.isTutorialPending && std::exchange(visit.hasNewAchievement, false))
        Achievement::MarkAllAnnounced();  // its banner would be in the way of the tutorial
    return dueScreens.Next(visit);
}

void ManageLevel::OpenDueScreen(const DueScreen& due) {
    dueScreens.MarkShown(due);
    const bool isOffer = due.kind == DueScreen::Offer;
    if (due.onOpen && !isOffer) due.onOpen();
    if (due.kind == DueScreen::Tutorial) mayOpenLevel = false;
    if (const MapTutorial* tutorial = FindTutorial(due.screen)) {
        if (Node* target = TheStage().Find(tutorial->node)) grid->ScrollTo(*target, 0.5f);
        TutorialHC::BeginOnMap(tutorial->key);
    } else if (due.screen == "tutorial-resort") {
        BeginResortTutorial();
    } else {
        UIPopup* popup = OpenPopup(due.screen);
        // An offer that the player hasn't seen, because they were just tapping something else, comes again later.
        if (isOffer) PassTapsWhileOpening(popup, OutsideTap::Closes, /*onSeen=*/due.onOpen);
        // A tap that was meant for the map must neither close nor cover any other screen.
        else if (popup) DelayTaps(*popup, {.minSeconds = 0.2});
    }
}
