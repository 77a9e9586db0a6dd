// What the player has reached and owns. Nothing is held here: `GameData.boostTimer` reads the stored value,
// and `GameData.boostTimer = 2` writes it for device and game server.
#pragma once
#include <string>

class StoredCount {
  public:
    StoredCount(const char* storedAs, int ofNewPlayers) : key(storedAs), otherwise(ofNewPlayers) {}
    StoredCount(const StoredCount&) = delete;  // else `auto held = GameData.boostTimer` would not be a number
    operator int() const;
    StoredCount& operator=(int count);

  private:
    const char* key;
    int otherwise;
};

struct GameDataState {
    static constexpr int DEFAULT_BOOST_QUANTITY = 3;
    // Chosen before a level
    StoredCount boostNoFire{"BossterNofire", DEFAULT_BOOST_QUANTITY};
    StoredCount boostTimer{"BossterTimer", DEFAULT_BOOST_QUANTITY};
    StoredCount boostPrice{"BossterPrice", DEFAULT_BOOST_QUANTITY};
    // Used while it runs
    StoredCount boostShoeSpeed{"BoostGameplay1", DEFAULT_BOOST_QUANTITY};
    StoredCount boostPatience{"BoostGameplay2", DEFAULT_BOOST_QUANTITY};
    StoredCount boostFastCook{"BoostGameplay3", DEFAULT_BOOST_QUANTITY};
    // When it was nearly lost
    StoredCount boostNeedMoreCus{"BoosterCustomer", DEFAULT_BOOST_QUANTITY};
    StoredCount boostNeedMoreTime{"Booster30s", DEFAULT_BOOST_QUANTITY};
    StoredCount boost2ndChance{"BOOST_CHANCE_QUANTITY", DEFAULT_BOOST_QUANTITY};
    StoredCount& Booster(int number);  // 1 to 9 in this order

    static int OnGetLevel();  // the newest open level of the current world

    // The chef's outfits. The one she wears gives one bonus, in percent.
    static bool IsBoughtCharacter(int id);
    static void OnSaveBoughtCharacter(int id);
    static int OnGetUseCharacter();
    static void OnSetUseCharacter(int id);
    static float OnGetDeltaSpeed();     // seconds less for a step of hers
    static float OnGetDeltaTimeWait();  // seconds more of patience
    static float OnGetDeltaTipCombo();  // percent more tips

    static std::string UserFacebookEmail();
    static void SetUserFacebookEmail(const std::string& address);
    static bool IsSubscriber();  // of the newsletter
    static void Subscribe();
};

extern GameDataState GameData;
