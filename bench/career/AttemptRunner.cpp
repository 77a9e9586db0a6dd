#include "AttemptRunner.h"

#include "BoosterStrategy.h"
#include "app/LevelSetup.h"
#include "level_ui/RescueOffer.h"
#include "platform/scene/SceneLoader.h"
#include "state/LevelRules.h"
#include "state/Restaurants.h"
#include "support/FollowTutorial.h"
#include "support/KitchenBot.h"
#include "support/KitchenShift.h"
#include "tutorials/TutorialHC.h"
#include "worldmap/KeyGates.h"

void AttemptRunner::Play(const Restaurant& restaurant, AttemptResult& attempt) const {
    // Clears what the previous attempt has left in these parts of GameSetting.
    static_cast<ShiftSetting&>(GameSetting) = {};
    static_cast<ChosenBoosterSetting&>(GameSetting) = {};
    GameSetting.SHOW_ADS = false;
    BoosterStrategy boosters(attempt.number);
    LoadLevel(restaurant.id, attempt.level, attempt.star);  // reads the goal and rule, on which the boosters depend
    boosters.ChooseBeforeLevel();
    LoadLevel(restaurant.id, attempt.level, attempt.star);  // again, with the chosen boosters
    TheStage().Open(SceneLoader::SceneList().at(restaurant.scene));
    if (!play.AdvanceUntil([] { return GameSetting.isStartGame; }, 30s))
        log.Abort("the restaurant doesn't open");
    const double start = TheStage().realTime;
    attempt.won = PlayToResult(boosters);
    attempt.reached = GoalProgress();
    attempt.goal = GameSetting.GOAL;
    play.Advance(3s);  // until the rewards have arrived
    attempt.seconds = TheStage().realTime - start;
    TheStage().Close();
}

void AttemptRunner::ServeGuests(BoosterStrategy& boosters) const {
    KitchenBot bot(play, [&] {
        boosters.UseDuringLevel();
        return player.NextPause(random);
    });
    bot.cooksAhead = player.cooksAhead;
    // A tutorial can interrupt the level at any time. More than nine would mean that one of them never ends.
    for (int tutorials = 0; tutorials < 9 && !KitchenShift::IsOver(); ++tutorials) {
        FollowTutorial(play);
        bot.PlayUntil([] { return KitchenShift::IsOver() || TutorialHC::Instance(); }, 400s);
    }
    if (!KitchenShift::IsOver()) log.Abort("the level doesn't end");
}

bool AttemptRunner::PlayToResult(BoosterStrategy& boosters) const {
    auto isOpen = [](const char* screen) { return TopPopup() && TopPopup()->node().name == screen; };
    auto offer = [] { return dynamic_cast<RescueOffer*>(TopPopup()); };  // to continue a lost level with a booster
    auto isOver = [&] { return isOpen("win") || isOpen("lose"); };
    for (;;) {
        ServeGuests(boosters);
        if (!play.AdvanceUntil([&] { return isOver() || offer(); }, 15s))
            log.Abort("the result screen doesn't open");
        if (!offer()) return isOpen("win");
        play.Advance(1s);
        if (!boosters.Accept(*offer())) break;
        play.Advance(0.5s);
    }
    offer()->Quit();
    play.AdvanceUntil(isOver, 10s);
    return false;
}
