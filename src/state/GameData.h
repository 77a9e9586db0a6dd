// The player's boosters, outfits and current level, all kept in local storage. Boosters can be used like fields,
// but `GameData.boostTimer = 2` writes the stored value and queues it for the game server.
#pragma once
#include <string>

// How many of one booster the player has.
class StoredBoosterCount {
  public:
    explicit StoredBoosterCount(int booster) : boosterNumber(booster) {}
    // Not copyable, because `auto count = GameData.boostTimer` wouldn't be a plain number.
    StoredBoosterCount(const StoredBoosterCount&) = delete;
    operator int() const;
    StoredBoosterCount& operator=(int count);

  private:
    int boosterNumber;
};

struct GameDataState {
    static constexpr int DEFAULT_BOOST_QUANTITY = 3;  // how many of each booster a new player has
    // Stored key: which bonus the outfit gives. The value is the key under which the percentage is stored.
    static constexpr const char* ActiveBonusKey = "TYPE_USE_BURGER";
    // The numbers are those of BoosterTable.h. boostTimer, chosen before a level, halves all cooking times;
    // boostFastCook, used during a level, makes them all equally short.
    StoredBoosterCount boostNoFire{1}, boostTimer{2}, boostPrice{3};
    StoredBoosterCount boostShoeSpeed{4}, boostPatience{5}, boostFastCook{6};
    StoredBoosterCount boostNeedMoreCus{7}, boostNeedMoreTime{8}, boost2ndChance{9};
    static StoredBoosterCount& BoosterCount(int number);

    static int OnGetLevel();  // LevelProgress::CurrentLevel() of the current world, at most its last level

    // The chef's outfits, which these functions call characters. The outfit she wears gives at most one bonus.
    static bool IsBoughtCharacter(int id);
    static void OnSaveBoughtCharacter(int id);
    static int OnGetUseCharacter();
    static void OnSetUseCharacter(int id);
    static float OnGetDeltaSpeed();     // seconds that the chef saves on each step of the walking grid
    static float OnGetDeltaTimeWait();  // extra seconds of patience
    static float OnGetDeltaTipCombo();  // extra tips in percent; no outfit on sale gives this bonus

    static std::string UserFacebookEmail();
    static void SetUserFacebookEmail(const std::string& address);
    static bool IsNewsletterSubscriber();
    static void SubscribeToNewsletter();
};

extern GameDataState GameData;
