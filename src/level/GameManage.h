// Runs one shift: lets the guests in, counts the time, watches the rule of the level and decides how it ends. Everything
// that is true of the running shift alone is reset here when its scene opens.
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
    // The places of the kitchen in the fixed order of its restaurant; the guests name them by number.
    std::vector<Ref<ItemClick>> LstItemClick;
    GuestPlace* Place(int number) const;  // where a guest can be; else none
    bool IsTaken(int place) const;        // or isn't there
    Ref<CharacterObject> ObjCharacter;

    const std::string& PasserBy(int number) const;  // a figure that does not come in today; next ones differ

    void CountTime();  // the level-start step calls it when the kitchen is open
    void StopCountTimes();
    bool CreateCustomer();                         // the next guest; false if none may come now
    void CreateCustomerTus2(int node, int route);  // a lesson's guest stands at his place at once

    bool IsAnybodyToCome() const;
    int CountCusTus = 0;    // number of the order row given out last, from 1
    int CusNum_Level = 0;   // guests still to come, if guests are counted
    int GuestsOutside = 0;  // the same as the top bar shows it: one comes off when he enters
    void SetCusnumTopbar();

    // Ends of a level. A rescue that is taken goes on with a fresh round of orders.
    void GoOnAfterRescue(int seconds, int guests);
    void ForgiveAll();  // the level goes on: no rule was broken, nor will it be by who gave up and is on his way out
    void InitGameLose(int typelost);  // 1 goal missed or rule broken again, 2 burnt, 3 thrown away, 4 a guest left
    void OnShowGameWin();
    void ShowWin();                           // at once, if the level is won
    enum class End { Open, Decided, Shown };  // shown: a result, or the offer of a rescue
    End _endGame = End::Open;
    bool IsHandingOver() const { return _endGame == End::Decided; }  // an end is about to show: no pause now
    WonPrizes prizes;                                                // of a win; its screen takes them over

    Ref<Node> LstCustomer;  // guests are put below it
    Ref<Node> LockClick;    // keeps taps away while the kitchen is closed
    Ref<Node> starWin;      // cheers and stars when the goal is reached

    void TestButton(int id);  // a tester wins (1) or loses (2) at once

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnDisable() override;

  private:
    CustomerObject& MakeGuest();
    int NextRow();
    Task Companion(Ref<CustomerObject> first);  // of a table for two

    void CountDownTimer();
    bool AreAllServed() const;  // or gone, and nobody is to come
    bool StopAtBrokenRule();
    Task AfterBrokenRule();
    Task TimeIsUp();
    Task EndGame();
    Task Win();
    void SendTracking(int won, int lost);

    float time = 0;                   // since the last guest came
    float interval = 0;               // until the next: 0 before the first
    int tenths = 0;                   // of the running second
    std::vector<std::string> people;  // of today, by their figures: guests take turns, the last ones only pass by
    size_t nextOne = 0;
    bool stood = false;  // the level did, a step ago
};
