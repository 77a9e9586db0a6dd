// Runs a level, also called a shift: lets the guests in, counts the time, checks the level's rule and decides
// how it ends. When its scene opens, it resets ShiftSetting, the state of the running level.
#pragma once
#include <string>
#include <vector>

#include "level/GuestPlace.h"
#include "level/WinRecord.h"
#include "platform/scene/Component.h"
#include "state/Singleton.h"

class CharacterObject;

class GameManage : public MonoSingleton<GameManage> {
  public:
    // The places of the kitchen; some entries are null. Seats.cpp refers to them by index.
    std::vector<Ref<ItemClick>> LstItemClick;
    GuestPlace* Place(int index) const;  // null if it isn't a guest's place
    bool IsTaken(int index) const;       // also true if it isn't a guest's place
    Ref<CharacterObject> ObjCharacter;

    // The look of the nth passer-by. It differs from those of this level's guests and the previous two passers-by.
    const std::string& PasserByLook(int number) const;

    void CountTime();  // starts the level's clock
    void StopCountTimes();
    // Call this when a guest has received their whole order. If that was the last guest, the level ends at once: until
    // the clock's next tick, leftover food could still burn and break the rule.
    void OnGuestServed();
    static constexpr int LastSeconds = 5;  // of a timed level; no new guests come then
    bool CreateCustomer();                 // lets the next guest in; false if none can come now
    // For tutorials: the next guest starts at their place instead of walking in. `node` is the grid node where they
    // appear, `route` the Seat::route of the place.
    void CreateCustomerTus2(int node, int route);

    bool AreMoreGuestsComing() const;
    // All guests have paid or left, and nobody else will come. Always false in a timed level.
    bool AreAllGuestsDone() const;
    // False also if the last guests have yet to pay. A guest who leaves hungry counts for as long as that may still break
    // the level's rule.
    bool IsAnyoneLeftToServe() const;
    int CountCusTus = 0;     // row of the newest guest's order in the level's table of orders, from 1
    int CusNum_Level = 0;    // guests who have yet to appear in the street, if the level isn't timed
    int GuestsOutside = 0;   // copy of CusNum_Level for the top bar; changes when a guest comes in
    void SetCusnumTopbar();  // updates GuestsOutside; call it when a guest has come in

    // Continues a level that was over, with more time or more guests. The orders start again with the first.
    void ContinueAfterRescue(int seconds, int guests);
    // Resumes the level as if its rule weren't broken. Guests who are just leaving hungry won't break it either.
    void ForgiveBrokenRule();
    // Ends a lost level. `typelost` is the reason, for the analytics: 1 the goal was missed, or the rule was broken
    // again after a second chance. If the player refused the second chance: 2 food burnt, 3 food thrown away, 4 a
    // guest left; the lowest that applies, whichever rule was broken.
    void InitGameLose(int typelost);
    void OnShowGameWin();  // ends a won level: everyone cheers, then the win screen opens
    void ShowWinIfWon();   // shows the win screen at once if the level is ending and won
    enum class EndState {
        Running,
        Ending,  // the result or a rescue offer is about to appear; the level can't be paused now
        Shown    // the result or the rescue offer is open
    };
    EndState _endGame = EndState::Running;
    bool IsEnding() const { return _endGame == EndState::Ending; }  // false again when the result is shown
    bool IsOver() const { return _endGame != EndState::Running; }   // false again after a rescue
    WinRewards rewards;                                             // moved to the win screen when it opens

    Ref<Node> LstCustomer;  // parent node of all guests
    Ref<Node> LockClick;    // blocks taps while the kitchen is closed
    Ref<Node> starWin;      // animation for a won level

    void TestButton(int id);  // for testers: wins (1) or loses (2) the level at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    CustomerObject& SpawnGuest();
    int NextOrderRow();
    Task BringCompanion(Ref<CustomerObject> first);  // the second guest for a table for two

    void CountDownTimer();
    bool StopAtBrokenRule();   // false if no rule is broken
    Task OfferSecondChance();  // the level is lost if the player has already used one
    Task EndTimedLevel();      // when the time is up: the chef finishes, the guests go home, then EndGame()
    Task EndGame();            // wins the level if the goal is reached, otherwise offers more time or guests
    Task CelebrateWin();
    void CloseKitchen();                   // stops the level; the screen with the result is about to open
    void SendTracking(int won, int lost);  // `won`: 1 or 0; `lost`: 0 or the `typelost` of InitGameLose

    float time = 0;           // seconds since the last guest came; doesn't run while the restaurant is full
    float guestInterval = 0;  // seconds from one guest to the next; 0 at first, so that the first comes at once
    int tenths = 0;           // tenths of the current second that have passed
    std::vector<std::string> looks;  // shuffled; the last ones are for passers-by, guests use the others in turn
    size_t nextLook = 0;
    bool wasPaused = false;  // at the last update
};
