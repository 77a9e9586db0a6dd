// Reads the configuration database: copies game balance, shop contents, gifts and switches from its tables into
// GameSetting, GameConstan and Common. A `Load` function that finds no matching row leaves its fields unchanged.
// Other folders read their own tables through Table().
#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <string_view>

#include "state/config/ConfigTables.h"

struct ConnectDBState {
    ConfigTables tables;
    std::filesystem::path path;  // the file that the tables were read from

    // Opens the downloaded database if it is usable, else the shipped one. Returns false if neither can be read.
    bool Connect();
    void LoadDataGame();  // all tables that the map, the shop and the gifts need
    const ConfigTable& Table(std::string_view name) const { return tables.Table(name); }

    // Levels. There is a table for each restaurant and each star that can be won there: "GamePlay72" and
    // "Cus_Order72" describe the attempts to win the second star in restaurant 7.
    static bool LoadInfoGameplay(const std::string& table, int idLevels);  // false: there is no such level
    static void LoadCusNum(const std::string& table, int idLevel);         // the guests
    static void LoadTimeInitCus(int idLevel);                              // the time between two guests
    static void LoadUnlockFood(int IDRes);
    static void LoadIndexRankKey(int level);
    static void LoadShowSPRest();  // also sets GameSetting.IDRestaurant to the restaurant of the current level
    static void InitStar();        // fills GameSetting.LstStar from the saved game, not from the database

    // Shop, offers and gifts.
    static void LoadKeyIAP();
    static void LoadKeysBundle();
    static void LoadCoinsData();
    static void LoadGemsData();
    static void LoadGemSalesPercent();
    static void LoadGemSalesQuantity();
    static void LoadInfoCombo();
    static void LoadStaterKit(int idPack);  // 1, 2: starter kits; 3, 4: piggy bank; 5: bundle
    static void LoadPriceBoostShop();
    static void LoadInfoBosster();
    static void LoadLevelBoost();
    static void LoadRewardWatchVideo();
    static void LoadRewardWatchVideoPer();  // how likely each reward is
    static void LoadUpdateCupcake();
    static void LoadUpdateCupcakePrice();
    static void LoadDailyBonus();
    static void LoadSpinWheelReward();
    static void LoadSpinWheelRatio();  // how likely each slot is
    static void LoadRewardLoginFB();
    static void LoadRewardWorld(int id);

    // Settings of the program.
    static void LoadRateAds();
    static void LoadMaxAds();
    static void CheckMaxDoubleCoin();  // resets the limit of doubled wins on a new day
    static void LoadRewardCustomerAds();
    static void LoadPerRewardCustomerAds();  // how likely each reward is
    static void LoadRewardIAPAds();
    static void LoadCoutryLanguage();
    static void LoadInfoVersion();
    static void LoadThanksUpdate();
    static void LoadMorgame();
    static void LoadInfoTestButton();
    static void LoadSpeedChar();

    // Look up an item at one of its upgrade levels. The default restaurant is the current one. If the tables lack
    // the item, these functions log an error and return null or 0.
    static const ConfigRow* FindUpgrade(int item, int level, int restaurant);
    static std::array<float, 2> GetCookingTime(int item, int level, int restaurant);  // seconds to cook; to burn
    static std::array<float, 2> GetCookingTime(int item, int level);
    static int GetPriceFood(int item, int level, int restaurant);  // coins, or the bonus of a decoration
    static int GetPriceFood(int item, int level);
};

extern ConnectDBState ConnectDB;
