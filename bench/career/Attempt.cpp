/*
 * Plays one level from freshly reset settings to its result screen and writes the outcome into the
 * given Tried. At() prepares the level, opens its scene and times it, while EndsWithWin()
 * alternates PlayOn() with rescue offers until the level is won or given up. One Helpers object
 * serves all these rounds.
 */
#include "Attempt.h"

#include "Helpers.h"
#include "app/LevelSetup.h"
#include "level_ui/RescueOffer.h"
#include "platform/scene/SceneLoader.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/Cook.h"
#include "support/FollowTutorial.h"
#include "support/KitchenShift.h"
#include "tutorials/TutorialHC.h"
#include "worldmap/KeyGates.h"

void Attempt::At(const Restaurant& kitchen, Tried& level) const {
    // Assigning through a base class reference resets only that part of GameSetting and leaves the
    // rest as it is.
    static_cast<ShiftSetting&>(GameSetting) = {};
    static_cast<ChosenSetting&>(GameSetting) = {};
    GameSetting.SHOW_ADS = false;
    Helpers boosters(level.times);
    PrepareAttempt(kitchen.id, level.level, level.star);
    boosters.Choose();
    PrepareAttempt(kitchen.id, level.level, level.star);  // again, with the chosen boosters
    TheStage().Open(SceneLoader::SceneList().at(kitchen.scene));
    if (!play.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s))
        diary.Stop("the kitchen does not open");
    const double start = TheStage().realTime;
    level.won = EndsWithWin(boosters);
    level.reached = GoalCount(), level.goal = GameSetting.GOAL;
    play.Advance(3s);  // the rewards arrive
    level.seconds = TheStage().realTime - start;
    TheStage().Close();
}

void Attempt::PlayOn(Helpers& boosters) const {
    Cook cook(play, [&] {
        boosters.Use();
        return player.NextPause(dice);
    });
    // Each round ends when the level is over or a tutorial appears, which the next round follows
    // before cooking goes on. The limit of nine keeps a tutorial that never closes from looping
    // forever.
    for (int tutorials = 0; tutorials < 9 && !KitchenShift::IsOver(); ++tutorials) {
        FollowTutorial(play);
        cook.PlayUntil([] { return KitchenShift::IsOver() || TutorialHC::Instance(); }, 400s);
    }
    if (!KitchenShift::IsOver()) diary.Stop("the level does not end");
}

bool Attempt::EndsWithWin(Helpers& boosters) const {
    auto isOpen = [](const char* screen) { return TopPopup() && TopPopup()->node().name == screen; };
    auto offer = [] { return dynamic_cast<RescueOffer*>(TopPopup()); };
    auto isOver = [&] { return isOpen("win") || isOpen("lose"); };
    for (;;) {
        PlayOn(boosters);
        if (!play.AdvanceUntil([&] { return isOver() || offer(); }, 15s))
            diary.Stop("no screen ends the level");
        // Without an offer, the wait has ended on a result screen. An accepted offer leads back to
        // PlayOn() instead, since the level continues.
        if (!offer()) return isOpen("win");
        play.Advance(1s);
        if (!boosters.Accept(*offer())) break;
        play.Advance(0.5s);
    }
    offer()->Quit();
    play.AdvanceUntil(isOver, 10s);
    return false;
}
