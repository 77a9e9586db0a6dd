// Reads the configuration database: balance, shop, gifts and switches go from its tables into GameSetting,
// GameConstan and Common. A reader whose table has no fitting row leaves its fields as they are; the look-ups
// at the end say so in the log and give 0. Other folders read their own tables through Table().
#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <string_view>

#include "state/config/ConfigTables.h"

struct ConnectDBState {
    ConfigTables tables;
    std::filesystem::path path;  // the file they come from

    // Opens the downloaded database if there is a good one, else the shipped one. False: neither can be read;
    // the player is told and may try again.
    bool Connect();
    void LoadDataGame();  // every table that the shop, the map and the gifts need from the start
    const ConfigTable& Table(std::string_view name) const { return tables.Table(name); }

    // A level. The tables are called GamePlay and Cus_Order, restaurant, rank: "GamePlay11".
    static bool LoadInfoGameplay(const std::string& table, int idLevels);  // false: there is no such level
    static void LoadCusNum(const std::string& table, int idLevel);
    static void LoadTimeInitCus(int idLevel);
    static void LoadUnlockFood(int IDRes);
    static void LoadIndexRankKey(int level);
    static void LoadShowSPRest();  // also finds out the current restaurant
    static void InitStar();        // from the player's stored ranks; needs no database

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

    // The program.
    static void LoadRateAds();
    static void LoadMaxAds();
    static void CheckMaxDoubleCoin();  // a new day brings new doubled wins
    static void LoadRewardCustomerAds();
    static void LoadPerRewardCustomerAds();
    static void LoadRewardIAPAds();
    static void LoadCoutryLanguage();
    static void LoadInfoVersion();
    static void LoadThanksUpdate();
    static void LoadMorgame();
    static void LoadInfoTestButton();
    static void LoadSpeedChar();

    // An item at an upgrade level: its whole row, none is a fault of the tables; seconds to cook and until it burns;
    // coins, or the bonus of a decoration.
    static const ConfigRow* FindUpgrade(int id, int rank, int restaurant);
    static std::array<float, 2> GetCookingTime(int id, int rank, int restaurant);
    static std::array<float, 2> GetCookingTime(int id, int rank);  // in the current restaurant, as below
    static int GetPriceFood(int id, int rank, int restaurant);
    static int GetPriceFood(int id, int rank);
};

extern ConnectDBState ConnectDB;
