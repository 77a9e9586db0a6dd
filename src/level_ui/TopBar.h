// The bar above a running level: the time left or the number of guests still to come, the goal and the clock of the
// combo.
#pragma once
#include <vector>

#include "level_ui/Combo.h"
#include "state/Singleton.h"

class CustomerObject;
class Image;
class ProgressBar;
class Text;

class TopBar : public MonoSingleton<TopBar> {
  public:
    static Ref<TopBar> instance() { return Instance(); }  // null outside a level

    // When the level starts or continues after a rescue offer: fills the time bar and plays a sound.
    void showTimeCusLevel();
    Node* iconCoins() const;  // the goal's picture, where coins, dishes and likes land
    // The level has already counted the coins, dishes or likes that `piece` stands for. The bar counts them
    // when the piece lands.
    void CountWhenLanded(Node& piece, int amount);

    // False before and after the shift, and while a popup, a tutorial, an ad or the loading screen is open.
    static bool IsPlayerCooking();
    void PauseGame();
    // Call this when the game leaves the foreground or returns to it. A player who comes back from another window finds the
    // level paused, and can look around before it goes on.
    static void PauseInBackground(bool isInBackground);

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnStart() override;
    void OnUpdate() override;

  private:
    void GoBack();                 // for the back button of the device
    bool PauseInsteadOfClosing();  // for the window's close button; false if the game may close
    int LandedCount() const;       // the goal's count without coins, dishes or likes that are still flying
    void updateProgress();         // shows the goal's count
    void ShowGoalReached(bool isReached);          // shows or hides the tick
    void ShowRemaining(int remaining);             // seconds or guests
    void UpdateClockCombo(CustomerObject& guest);  // after this guest was served a dish
    void RunComboClock();
    void AddComboCoins(int count);  // gives the player the coins for a finished combo of `count` dishes
    void ShowCombo();
    void ShowSign(const char* textKey, bool isShown);  // says that the kitchen closes or the time is up
    void HideSign();
    void ShowCounterPicture(bool isShown);  // the stopwatch or the guest's face beside the time or guests left

    Ref<Text> txtCUS_NUM, txtCoins, txtNumCombo, Close_txt;  // time or guests left, goal, combo, closing sign
    Ref<Node> timePicture, guestsPicture;
    Ref<ProgressBar> timeProgress, progressBar, ClockCombo;  // of the time, the goal and the combo
    Ref<Image> goalPicture;
    Ref<Node> ObjClose, goalTick;  // the closing sign; the tick beside a reached goal

    Combo combo;
    Ref<Node> cheer;  // the newest "x3" above a guest
    Ref<CustomerObject> cheeredGuest;
    bool hasCheeredMax = false;  // the longest combo is cheered once, even if more dishes follow
    int shownGoalCount = 0;
    int shownRemaining = 0;  // seconds or guests
    struct FlyingPiece {
        Ref<Node> piece;  // null once it has landed
        int amount;
    };
    std::vector<FlyingPiece> flyingPieces;
    int totalTime = 0;  // the seconds of a full time bar; the number of guests if the level isn't timed
    bool isSignShown = false;
    bool isGoalTickShown = false;
    double pausedAt = -10;  // real time when the pause menu last opened
};
