// Reads the tables with settings of the program: ads, languages, versions, test devices and walking speeds. Also
// looks up cooking times and prices.
//
// {5, &field, 8} copies columns 5 to 12 to eight consecutive fields, see Columns.h.
#include <array>
#include <string>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/storage/KeyValueStore.h"
#include "state/AdLimits.h"
#include "state/Common.h"
#include "state/ConnectDB.h"
#include "state/GameSetting.h"
#include "state/StoredTime.h"
#include "state/config/Columns.h"

namespace {
auto& g = GameSetting;
}  // namespace

void ConnectDBState::LoadRateAds() {
    LoadRow("RateAds", "ID", 1,
            {{1, &g.Rate_Num},
             {2, &g.Ads_Num},
             {3, &g.State_AdsWin},
             {4, &g.Ads_On},
             {5, &g.SP_Num},
             {6, &g.SP_On},
             {7, &g.Rate_On},
             {8, &g.State_AdsPause},
             {9, &g.NumberAdsPause},
             {10, &g.TimeCallAds}});
}

void ConnectDBState::LoadMaxAds() {
    LoadRow("Ads", "Id", 1,
            {{1, &g.MaxAdsEndgame}, {2, &g.MaxWatchAds}, {3, &g.MaxWatchShop}, {4, &g._maxDoubleCoin}});
    CheckMaxDoubleCoin();
}

// After a win, the player can double its coins by watching an ad. AdLimits.h explains the stored values.
void ConnectDBState::CheckMaxDoubleCoin() {
    using Limit = DoubledWinAdLimit;
    auto limitReachedAt = StoredTime(Limit::ReachedKey),
         lastDoubledAt = limitReachedAt ? limitReachedAt : StoredTime(Limit::LastDoubledKey);
    if (lastDoubledAt && lastDoubledAt->DaysSince1970() != Now().DaysSince1970())
        for (const char* key : {Limit::ReachedKey, Limit::LastDoubledKey, Limit::RemainingKey})
            Storage().DeleteKey(key);
    else if (limitReachedAt) return;  // while this time is stored, AdLimits.cpp ignores the count
    g._countDoubleCoin = Storage().GetInt(Limit::RemainingKey, g._maxDoubleCoin);
}

// "CustomerAds" is about the guest on the map who offers an ad: row 1 holds the possible rewards, row 2 how likely
// each one is. Row 3 is about the ads offered after closing the shop.
void ConnectDBState::LoadRewardCustomerAds() {
    LoadRow("CustomerAds", "ID", 1,
            {{1, &g.Customerads_coins},
             {2, &g.Customerads_gems},
             {3, &g.Customerads_HeartIntinifi},
             {5, &g.Customerads_Boost[1], 8},
             {13, &g.Customerads_State},
             {14, &g.SoCloseState}});
}

void ConnectDBState::LoadPerRewardCustomerAds() {
    LoadRow("CustomerAds", "ID", 2,
            {{1, &g.Per_customerAds_coins},
             {2, &g.Per_customerAds_gem},
             {3, &g.Per_customerAds_heart},
             {5, &g.Per_customerAds_boost[1], 8}});
}

void ConnectDBState::LoadRewardIAPAds() {
    LoadRow("CustomerAds", "ID", 3, {{2, &g.IAPAds_Gem}, {13, &g.IAPAds_State}});
}

void ConnectDBState::LoadCoutryLanguage() {
    LoadRow("Language", "ID", 1,
            {{1, &g.Language_English},
             {2, &g.Language_Vietnamese},
             {3, &g.Language_French},
             {4, &g.Language_Japanese},
             {5, &g.Language_German},
             {6, &g.Language_Spanish},
             {7, &g.Language_Italian},
             {8, &g.Language_Korean},
             {9, &g.Language_Russian},
             {10, &g.Language_Thai},
             {11, &g.Language_Chinese},
             {12, &g.Language_Indonesian}});
}

void ConnectDBState::LoadInfoVersion() {
    LoadRow("Version", "ID", 1,
            {{1, &g.strVersion},
             {2, &g.strTitle},
             {3, &g.strContent},
             {4, &g.strForce},
             {5, &g.strState},
             {6, &g.ratioGemUpdate}});
}

void ConnectDBState::LoadThanksUpdate() {
    LoadRow("ThanksUpdate", "ID", 1, {{1, &g.textThanks}, {2, &g.coinThanks}});
}

// Only called while the lists are empty.
void ConnectDBState::LoadMorgame() {
    for (const ConfigRow& row : ConnectDB.Table("Moregame").rows) {
        g.LstAppName.push_back(row.Text(1));
        g.LstLinkGoodglePlay.push_back(row.Text(2));
        g.LstLinkAppStore.push_back(row.Text(3));
    }
}

void ConnectDBState::LoadInfoTestButton() {
    LoadRow("TestButton", "DeviceID", TheDevice().Id(), {{1, &g.StateTestButton}, {2, &g.levelUlockTestbutton}});
}

void ConnectDBState::LoadSpeedChar() {
    LoadRow("SpeedChar", "Id", 1, {{1, &Common.TimeWalkChar}, {2, &Common.TimeWalkCus}});
}

const ConfigRow* ConnectDBState::FindUpgrade(int item, int level, int restaurant) {
    const ConfigTable& table = ConnectDB.Table("Upgrade_" + std::to_string(restaurant));
    int levelColumn = table.ColumnIndex("Rank");
    const ConfigRow* found = nullptr;
    for (const ConfigRow* row : table.Where("IdProduct", item))
        if (row->Int(levelColumn) == level) found = row;  // an item has one row for each level
    if (!found)
        LogError(table.name + " has no item " + std::to_string(item) + " at level " + std::to_string(level));
    return found;
}

// For stations, column 2 holds the seconds to cook and column 8 the seconds to burn. For food, column 2 holds the
// coins that it adds to the price of a dish, and for decorations their bonus. GetPriceFood() reads those.
std::array<float, 2> ConnectDBState::GetCookingTime(int item, int level, int restaurant) {
    const ConfigRow* row = FindUpgrade(item, level, restaurant);
    if (!row) return {0, 0};
    return {row->Float(2), row->Float(8)};
}

std::array<float, 2> ConnectDBState::GetCookingTime(int item, int level) {
    return GetCookingTime(item, level, GameSetting.IDRestaurant);
}

int ConnectDBState::GetPriceFood(int item, int level, int restaurant) {
    const ConfigRow* row = FindUpgrade(item, level, restaurant);
    return row ? row->Int(2) : 0;
}

int ConnectDBState::GetPriceFood(int item, int level) {
    return GetPriceFood(item, level, GameSetting.IDRestaurant);
}
