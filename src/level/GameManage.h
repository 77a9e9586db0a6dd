// Runs the shift of a level: lets the guests in, counts the time, checks the level's rule and decides how it ends.
// When its scene opens, it resets ShiftSetting, the state of the running shift.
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
    // The places of the kitchen, in a fixed order for each restaurant; Seats.cpp refers to them by index.
    std::vector<Ref<ItemClick>> LstItemClick;
    GuestPlace* Place(int number) const;  // null if it isn't a guest's place
    bool IsTaken(int place) const;        // also true if it isn't a guest's place
    Ref<CharacterObject> ObjCharacter;

    // The look of a passer-by: none of today's guests has it, and consecutive numbers give different ones.
    const std::string& PasserByLook(int number) const;

    void CountTime();  // call it when the kitchen is open
    void StopCountTimes();
    bool CreateCustomer();                         // lets the next guest in; false if none may come now
    void CreateCustomerTus2(int node, int route);  // for tutorials: the guest is at their place from the start

    bool AreMoreGuestsComing() const;
    int CountCusTus = 0;    // the row of the last guest's order, from 1
    int CusNum_Level = 0;   // guests still to come, if the level isn't timed
    int GuestsOutside = 0;  // the number on the top bar: falls only when a guest enters
    void SetCusnumTopbar();

    // The end of the level.
    void ContinueAfterRescue(int seconds, int guests);  // the orders start again with the first
    // Resumes the level as if its rule weren't broken. Guests who are just leaving hungry won't break it either.
    void ForgiveBrokenRule();
    void InitGameLose(int typelost);  // 1 goal missed or rule broken again, 2 burnt, 3 thrown away, 4 a guest left
    void OnShowGameWin();
    void ShowWin();  // shows the win screen at once, if the level is won
    enum class EndState {
        Running,
        Decided,  // the result or a rescue offer is about to appear; the level can't be paused now
        Shown
    };
    EndState _endGame = EndState::Running;
    bool IsEnding() const { return _endGame == EndState::Decided; }
    WinRewards rewards;  // moved to the win screen when it opens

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
    int NextRow();
    Task BringCompanion(Ref<CustomerObject> first);  // the second guest for a table for two

    void CountDownTimer();
    bool AreAllServed() const;  // or have left, and nobody else will come
    bool StopAtBrokenRule();    // false if no rule is broken
    Task OfferSecondChance();   // or loses the level, if the player has already taken it
    Task FinishShift();
    Task EndGame();
    Task CelebrateWin();
    void SendTracking(int won, int lost);

    float time = 0;                  // seconds since the last guest came
    float interval = 0;              // seconds from one guest to the next; 0 before the first
    int tenths = 0;                  // tenths of the current second that have passed
    std::vector<std::string> looks;  // shuffled; the last ones are for passers-by, guests use the others in turn
    size_t nextLook = 0;
    bool wasPaused = false;  // in the last step
};
