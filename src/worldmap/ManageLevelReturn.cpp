// What happens on the map when the player comes back to it.
#include "app/AudioManage.h"
#include "platform/widgets/Image.h"
#include "state/GameSetting.h"
#include "state/Outside.h"
#include "state/UserDataUtils.h"
#include "tutorials/TutorialHC.h"
#include "ui_fx/FlyingRewards.h"
#include "ui_fx/UIPopup.h"
#include "worldmap/DragSelectLevel.h"
#include "worldmap/DueScreens.h"
#include "worldmap/ManageLevel.h"
#include "worldmap/TopBarMap.h"
#include "worldmap/UIMapHandle.h"

namespace {
constexpr float Settles = 0.5f;

// Not while a screen closes either: another may follow it.
bool IsFree() {
    return TheStage().Root().GetAll<UIPopup>(false).empty() && !TutorialHC::Instance() &&
           !Outside.IsFilmPlaying();
}
}  // namespace

void ManageLevel::ReUpdateUI() {
    comingBack.Stop();
    comingBack = Run(ComeBack());
}

Task ManageLevel::ComeBack() {
    TapCover::Hold quiet(*imgOvelay);
    Redraw();
    co_await RealSeconds(Settles);
    co_await ShowPrize(true);
    co_await ShowPrize(false);
    quiet.Lift();
    WalkAvatar(WorldProgress::Of(world));
    const Until free(&IsFree);
    for (;;) {
        co_await RealSeconds(Settles);
        if (!IsFree()) mayLeadOn = false;  // the player went his own way
        else if (!OpenDueScreen()) break;
        co_await free;
    }
    bool fromStart = std::exchange(GameSetting.isPlayGame, false);
    if (!std::exchange(mayLeadOn, false) || fromStart) co_return;
    if (int level = WorldProgress::Of(world).LevelToOpen(GameSetting.Num_LevelsTmp)) OpenLevelScreen(level);
}

// The key or card of the last win goes from its level to where such are counted.
Task ManageLevel::ShowPrize(bool isKey) {
    auto bar = TopBarMap::Instance();
    auto* from = Level(GameSetting.Num_Levels);
    bool won = std::exchange(isKey ? GameSetting.isShowKey : GameSetting.isShowCard, false);
    if (!won || !bar || !from) co_return;
    const Node& counter = isKey ? *bar->imgKey : *bar->imgCard;
    Flight flight{isKey ? "map1/parts/fly-key" : "map1/parts/fly-card", from->node().PlaceOnCanvas(),
                  counter.PlaceOnCanvas(), 1, 1.2f};
    co_await RealSeconds(FlyRewards(flight));
    AudioManage::PlayCollectKey();
    if (!bar) co_return;
    if (isKey) bar->PlayAnimationKey();
    else bar->PlayAnimationCard();
}

bool ManageLevel::OpenDueScreen() {
    MapVisit visit = MapVisit::Current();
    if (visit.offers >= 2 && !visit.HasLimitedOffer()) UserDataUtils::SetInt("OpenOffer", 1);
    const DueScreen* due = dueScreens.Next(visit, &HasPopup);
    if (!due) return false;
    if (due->note) due->note();
    OpenPopup(due->screen);
    GameSetting.Num_LevelsTmp = visit.newest - 1;  // in the end the newest level opens
    GameSetting.isPlayGame = false;
    return true;
}
