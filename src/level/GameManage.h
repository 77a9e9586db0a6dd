// Runs one shift: lets the guests in, counts the time, watches the rule of the level and decides how it ends.
// Resets ShiftSetting, the state of the running shift, when its scene opens.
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
    bool IsTaken(int place) const;        // true, too, if there is no such place
    Ref<CharacterObject> ObjCharacter;

    // The look of a passer-by: none of today's guests has it, and consecutive numbers give different ones.
    const std::string& PasserBy(int number) const;

    void CountTime();  // call it when the kitchen is open
    void StopCountTimes();
    bool CreateCustomer();                         // lets the next guest in; false if none may come now
    void CreateCustomerTus2(int node, int route);  // a tutorial's guest is at his place from the start

    bool AreGuestsLeft() const;
    int CountCusTus = 0;    // number of the last order row used, from 1
    int CusNum_Level = 0;   // guests still to come, in levels that count guests
    int GuestsOutside = 0;  // the number on the top bar: falls only when a guest enters
    void SetCusnumTopbar();

    // How a level ends. After a rescue it goes on with a fresh round of orders.
    void GoOnAfterRescue(int seconds, int guests);
    // Resumes the level with no rule broken. Guests who gave up and are on their way out won't break one either.
    void ForgiveAll();
    void InitGameLose(int typelost);  // 1 goal missed or rule broken again, 2 burnt, 3 thrown away, 4 a guest left
    void OnShowGameWin();
    void ShowWin();                           // shows the win screen at once, if the level is won
    enum class End { Open, Decided, Shown };  // Shown: a result or the offer of a rescue is on screen
    End _endGame = End::Open;
    bool IsHandingOver() const { return _endGame == End::Decided; }  // an end is about to show: no pause now
    WinRewards rewards;  // of a win; the win screen takes them over

    Ref<Node> LstCustomer;  // parent node of all guests
    Ref<Node> LockClick;    // blocks taps while the kitchen is closed
    Ref<Node> starWin;      // cheers and stars when the goal is reached

    void TestButton(int id);  // for testers: wins (1) or loses (2) at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    CustomerObject& MakeGuest();
    int NextRow();
    Task Companion(Ref<CustomerObject> first);  // brings the second guest for a table for two

    void CountDownTimer();
    bool AreAllServed() const;  // or gone, with nobody still to come
    bool StopAtBrokenRule();
    Task AfterBrokenRule();
    Task TimeIsUp();
    Task EndGame();
    Task Win();
    void SendTracking(int won, int lost);

    float time = 0;                   // since the last guest came
    float interval = 0;               // until the next one; 0 before the first
    int tenths = 0;                   // tenths counted of the current second
    std::vector<std::string> people;  // today's looks: guests use them in turn, the last ones are for passers-by
    size_t nextLook = 0;
    bool wasPaused = false;  // whether the level was paused a step ago
};
