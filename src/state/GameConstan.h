// The game's constants, the app store's product ids, and the player's wallet. Coins, gems and hearts aren't
// fields: they are read from local storage each time, and written through UserDataUtils so that they are synced.
#pragma once
#include <map>
#include <string>

#include "state/OneBasedArray.h"

struct GameConstanState {
    static constexpr int MaxUpgrade = 3;  // highest upgrade level of an item
    static constexpr int maxHeart = 5;
    static constexpr int timeCoutHeart = 1800;  // seconds until a lost heart comes back

    // Scene numbers. Many names are historical: the map of world 2 is id_map3, that of world 3 is id_map2, and the
    // restaurant with the cakes is id_steakhouse. Restaurants.h lists the scene of each world and restaurant.
    static constexpr int id_scene_Loading = 0, id_map = 1, id_map2 = 9, id_map3 = 10;
    static constexpr int id_scene_SyncData = 8, id_scene_Resort = 14;
    static constexpr int id_donut = 2, id_burger = 3, id_BBQ = 4, id_seadfood = 5, id_steakhouse = 6,
                         id_Res9 = 7;
    static constexpr int id_Res3 = 11, id_Pizza = 12, id_KFC = 13;

    static constexpr const char* NameGame = "Skillet Legend";
    static constexpr const char* APP_BUNDLE_ID = "com.brightfox.skilletlegend";
    // Stored keys: the path, the file name and the version of a downloaded configuration database. The app version is
    // added to the keys.
    static constexpr const char* PATH_DATABASE = "PATH_DATABASE";
    static constexpr const char *DatabaseNameKey = "dataName", *DatabaseVersionKey = "VersionDB";
    // Stored key: the player got the gift for visiting the game's page in the social network.
    static constexpr const char* isLikeFB = "isLikeFB";

    std::string dataLocal = "DataSkilletLegend_101.db";  // the database shipped with the game
    std::string dataName = "DataSkilletLegend_101.db";   // name of the downloaded database
    // These three are unused.
    std::string RemoteDbName1 = "R1_DataSkilletLegend_101.db", RemoteDbName2 = "R2_DataSkilletLegend_101.db";
    std::string RemoteDbName;

    int GemConvert = 0;  // coins per gem

    // The app store's product ids, read from the configuration tables.
    std::string IAP_10_GEMS, IAP_35_GEMS, IAP_125_GEMS, IAP_300_GEMS, IAP_1000_GEMS, IAP_2500_GEMS;
    OneBasedArray<std::string, 6> IAP_COMBO;
    std::string IAP_STARTERPARK, IAP_STARTERPARK_SALESOFF, IAP_SPECIAL_OFFER, IAP_SPECIAL_OFFER_SALEOFF;
    std::string IAP_Bundle1, IAP_Bundle1_Sale, IAP_LimatedSale, IAP_HELPER_PACK, IAP_PiggyBank;
    std::string IAP_StarterKit1, IAP_StarterKit1_Sale, IAP_StarterKit2, IAP_StarterKit2_Sale;
    // Prices in whole currency units, for analytics and the player's total spending. shop/Products.cpp assigns them
    // to products.
    OneBasedArray<int, 24> localPricePack;
    int localPricePiggy = 0;

    static int GetCoin();
    static int GetGem();
    static int GetHeart();  // 0 to 5; corrects a negative stored value
    static void SetCoin(int coin);
    static void SetGem(int gem);
    static void SetHeart(int heart);
    // A negative number takes coins or gems. If the player has too few, the balance becomes negative. `refresh`
    // redraws the wallets on the screen.
    static void AddCoin(int number, bool refresh);
    static void AddGem(int number, bool refresh);
    static void AddHeart(int number);

    static bool HasInternet();
    // Returns true if newVersion is later than oldVersion. Versions are texts such as "1.0.9".
    static bool compareString(const std::string& oldVersion, const std::string& newVersion);
    // Returns a text such as "12-2": the player last unlocked level 12 of a world, by winning star 2 of level 11.
    static std::string getMaxLevelPassed();
    // Returns "12-2" for level 82 and star 2: level 82, counted through all worlds, is level 12 of world 2.
    static std::string _getLevel(int globalLevel, int star);
    // Stores the ad settings from the web host's version file (null if there is none), then starts the ads.
    static void CheckIDAdmob(const std::map<std::string, std::string>* remoteSettings);
};

extern GameConstanState GameConstan;
