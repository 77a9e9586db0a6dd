// Reads the configuration database: copies balance, shop, gifts and switches from its tables into GameSetting,
// GameConstan and Common. A reader that finds no matching row leaves its fields unchanged; the look-ups at the end
// log an error and return 0. Other folders read their own tables through Table().
#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <string_view>

#include "state/config/ConfigTables.h"

struct ConnectDBState {
    ConfigTables tables;
    std::filesystem::path path;  // the file they were read from

    // Opens the downloaded database if it is usable, otherwise the shipped one. False if neither can be read; the
    // caller tells the player, who can try again.
    bool Connect();
    void LoadDataGame();  // every table that the shop, the map and the gifts need from the start
    const ConfigTable& Table(std::string_view name) const { return tables.Table(name); }

    // Levels. The tables are named GamePlay or Cus_Order, then restaurant and rank: "GamePlay11".
    static bool LoadInfoGameplay(const std::string& table, int idLevels);  // false: there is no such level
    static void LoadCusNum(const std::string& table, int idLevel);
    static void LoadTimeInitCus(int idLevel);
    static void LoadUnlockFood(int IDRes);
    static void LoadIndexRankKey(int level);
    static void LoadShowSPRest();  // also sets the current restaurant, by the newest level
    static void InitStar();        // from the stored ranks; needs no database

    // Shop, offers and gifts.
    static void LoadKeyIAP();
    static void LoadKeysBundle();
    static void LoadCoinsData();
    static void LoadGemsData();
    static void LoadGemSalesPercent();
    static void LoadGemSalesQuantity();
    static void LoadInfoCombo();
    static void LoadStaterKit(int idPack);  // 1 and 2 kits, 3 and 4 the piggy bank, 5 the bundle
    static void LoadPriceBoostShop();
    static void LoadInfoBosster();
    static void LoadLevelBoost();
    static void LoadRewardWatchVideo();
    static void LoadRewardWatchVideoPer();
    static void LoadUpdateCupcake();
    static void LoadUpdateCupcakePrice();
    static void LoadDailyBonus();
    static void LoadSpinWheelReward();
    static void LoadSpinWheelRatio();
    static void LoadRewardLoginFB();
    static void LoadRewardWorld(int id);

    // Settings of the program.
    static void LoadRateAds();
    static void LoadMaxAds();
    static void CheckMaxDoubleCoin();  // allows new doubled wins on a new day
    static void LoadRewardCustomerAds();
    static void LoadPerRewardCustomerAds();
    static void LoadRewardIAPAds();
    static void LoadCoutryLanguage();
    static void LoadInfoVersion();
    static void LoadThanksUpdate();
    static void LoadMorgame();
    static void LoadInfoTestButton();
    static void LoadSpeedChar();

    // Look-ups of an item at an upgrade level. Without a restaurant they use the current one.
    static const ConfigRow* FindUpgrade(int id, int rank, int restaurant);  // null only if the tables are faulty
    static std::array<float, 2> GetCookingTime(int id, int rank, int restaurant);  // seconds to cook, to burn
    static std::array<float, 2> GetCookingTime(int id, int rank);
    static int GetPriceFood(int id, int rank, int restaurant);  // coins, or the bonus of a decoration
    static int GetPriceFood(int id, int rank);
};

extern ConnectDBState ConnectDB;
