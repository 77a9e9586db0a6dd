// Reads the configuration database: copies game balance, shop contents, gifts and switches from its tables into
// GameSetting, GameConstan and Common. Most `Load` functions leave their fields unchanged if they find no matching
// row. Other classes read their own tables through Table().
#pragma once
#include <array>
#include <filesystem>
#include <string>
#include <string_view>

#include "state/config/ConfigTables.h"

struct ConnectDBState {
    ConfigTables tables;
    std::filesystem::path path;  // the file that the tables were read from

    // Opens the downloaded database if it is usable and `useDownload` is set, else the shipped one. Returns false if
    // neither can be read.
    bool Connect(bool useDownload = true);
    void LoadTitleData();  // calls the `Load` functions that the title screen needs
    void LoadDataGame();   // calls most of the others; levels and some screens call the rest
    const ConfigTable& Table(std::string_view name) const { return tables.Table(name); }

    // Levels. Each restaurant has two tables for each star: "GamePlay72" and "Cus_Order72" describe the attempts to
    // win the second star in restaurant 7.
    static bool LoadInfoGameplay(const std::string& table, int idLevels);  // false: there is no such level
    static void LoadCusNum(const std::string& table, int idLevel);         // the guests
    static void LoadTimeInitCus(int idLevel);                              // the time between two guests
    static void LoadUnlockFood(int IDRes);    // the levels that introduce the restaurant's foods
    static void LoadIndexRankKey(int level);  // which star also brings a key, and which a card for the resort
    // Sets GameSetting.IDRestaurant to the restaurant of the current level, and loads whether the starter pack is
    // offered there.
    static void LoadShowSPRest();
    static void InitStar();  // fills GameSetting.LstStar from the saved game, not from the database

    // Shop, offers and gifts.
    static void LoadKeyIAP();      // product ids and prices: gem packs, combos, starter pack, special offer
    static void LoadKeysBundle();  // the same: bundles, kits, helper pack, piggy bank
    static void LoadCoinsData();   // how many coins the packs contain
    static void LoadGemsData();    // how many gems the packs contain, without the bonus of gem packs
    static void LoadGemSalesPercent();      // the bonus of gem packs in percent
    static void LoadGemSalesQuantity();     // how many gems the gem packs contain, bonus included
    static void LoadInfoCombo();            // how many boosters the packs contain
    static void LoadStaterKit(int idPack);  // 1, 2: starter kits; 3, 4: piggy bank; 5: bundle
    static void LoadPriceBoostShop();       // prices of boosters and hearts
    static void LoadInfoBosster();          // the effects of boosters; the wait between ads for hearts
    static void LoadLevelBoost();           // the levels that unlock boosters and the resort
    static void LoadRewardWatchVideo();     // gems and coins for watching ads
    static void LoadRewardWatchVideoPer();  // how likely each reward is
    static void LoadUpdateCupcake();        // how many cupcakes the truck brings at each upgrade level
    static void LoadUpdateCupcakePrice();   // prices of these levels and for skipping the wait
    static void LoadDailyBonus();
    static void LoadSpinWheelReward();
    static void LoadSpinWheelRatio();  // how likely each slot is
    static void LoadRewardLoginFB();
    static void LoadRewardWorld(int id);  // for completing the world

    // Settings of the program.
    static void LoadRateAds();               // how often ads, rating requests and starter packs appear
    static void LoadMaxAds();                // daily limits of rewarded ads
    static void CheckMaxDoubleCoin();        // updates how many wins can still be doubled today
    static void LoadRewardCustomerAds();     // rewards for ads that a guest on the map offers
    static void LoadPerRewardCustomerAds();  // how likely each reward is
    static void LoadRewardIAPAds();          // ads offered after closing the shop: reward and limit
    static void LoadCoutryLanguage();        // which languages the player can choose
    static void LoadInfoVersion();           // the notice about a newer version of the game
    static void LoadThanksUpdate();          // the gift for updating the game
    static void LoadMorgame();               // names and links of our other games
    static void LoadInfoTestButton();        // whether this is a test device
    static void LoadSpeedChar();             // how fast the chef and the guests walk

    // Look up an item at one of its upgrade levels, in the current restaurant if none is given. If the tables lack
    // the item, these functions log an error and return null or 0.
    static const ConfigRow* FindUpgrade(int item, int level, int restaurant);
    static std::array<float, 2> GetCookingTime(int item, int level, int restaurant);  // seconds to cook; to burn
    static std::array<float, 2> GetCookingTime(int item, int level);
    // The coins that guests pay for a food, not the cost of its upgrade. For a decoration, its bonus.
    static int GetPriceFood(int item, int level, int restaurant);
    static int GetPriceFood(int item, int level);
};

extern ConnectDBState ConnectDB;
