// What the player has reached and owns. Nothing is kept here: `GameData.boostTimer` reads the stored value, and
// `GameData.boostTimer = 2` writes it for the device and the game server.
#pragma once
#include <string>

class StoredCount {
  public:
    explicit StoredCount(int booster) : number(booster) {}
    StoredCount(const StoredCount&) = delete;  // prevents `auto held = GameData.boostTimer`, which wouldn't be a number
    operator int() const;
    StoredCount& operator=(int count);

  private:
    int number;
};

struct GameDataState {
    static constexpr int DEFAULT_BOOST_QUANTITY = 3;  // what a new player has of each
    // Numbered as in BoosterTable.h
    StoredCount boostNoFire{1}, boostTimer{2}, boostPrice{3};
    StoredCount boostShoeSpeed{4}, boostPatience{5}, boostFastCook{6};
    StoredCount boostNeedMoreCus{7}, boostNeedMoreTime{8}, boost2ndChance{9};
    static StoredCount& BoosterCount(int number);

    static int OnGetLevel();  // the newest unlocked level of the current world

    // The chef's outfits. The one she wears gives one bonus, in percent.
    static bool IsBoughtCharacter(int id);
    static void OnSaveBoughtCharacter(int id);
    static int OnGetUseCharacter();
    static void OnSetUseCharacter(int id);
    static float OnGetDeltaSpeed();     // seconds saved with each of her steps
    static float OnGetDeltaTimeWait();  // extra seconds of patience
    static float OnGetDeltaTipCombo();  // extra tips in percent

    static std::string UserFacebookEmail();
    static void SetUserFacebookEmail(const std::string& address);
    static bool IsSubscriber();  // to the newsletter
    static void Subscribe();
};

extern GameDataState GameData;
