#include <gtest/gtest.h>

#include "platform/device/Device.h"
#include "start/RewardNewGame.h"
#include "state/GameConstan.h"
#include "state/GameData.h"
#include "state/UserDataUtils.h"
#include "support/QuietMap.h"

// The popup that resets a saved game from the first edition, whose levels no longer exist.
struct NewStart : QuietMap {};

TEST_F(NewStart, KeepsPurchasesAndDropsProgress) {
    GameSetting.ratioGemUpdate = 2;  // gems for each level that the player had reached
    GameConstan.SetCoin(300);
    GameConstan.SetGem(40);
    GameData.BoosterCount(/*booster=*/2) = 7;
    // "Levels" is the level reached in the first edition. Today's "Levels1" is the level reached in world 1.
    for (const char* key : {"Levels", "Levels1", "RankLevel_1_1", "MusicVol"}) UserDataUtils::SetInt(key, 25);
    for (const char* key : {"NoAds", "BuyStaterPack", "IS_BOUGHT_CHARACTER_BURGER3", "GivenPurchases",
                            "isLikeFB", "FirstInteraction"})
        UserDataUtils::SetInt(key, 1);
    for (int round = 0; round < 2; ++round) {  // the second round must not reset the game again
        auto& popup = dynamic_cast<RewardNewGame&>(OpenScreen("new-start"));
        popup.RewardThanks();  // the popup's button
        EXPECT_EQ(ValueIfKilledNow(&GameConstanState::GetGem), 40 + 25 * 2)
            << "the gems should be stored before the popup has closed";
        play.Advance(1s);
        EXPECT_EQ(GameConstan.GetCoin(), 300);
        EXPECT_EQ(GameConstan.GetGem(), 40 + 25 * 2);
        EXPECT_EQ(GameData.BoosterCount(/*booster=*/2), 7);
        // In the second round these keys exist again, because the first one ends with new progress.
        for (const char* key : {"Levels", "RankLevel_1_1"})
            EXPECT_EQ(Storage().HasKey(key), round == 1) << key;
        for (const char* kept : {"NoAds", "BuyStaterPack", "IS_BOUGHT_CHARACTER_BURGER3", "MusicVol",
                                 "GivenPurchases", "isLikeFB", "FirstInteraction"})
            EXPECT_TRUE(Storage().HasKey(kept)) << kept;
        EXPECT_EQ(Storage().GetString("ThanksVersion"), TheDevice().AppVersion());
        // New progress, which the second round must keep.
        for (const char* key : {"Levels", "RankLevel_1_1"}) UserDataUtils::SetInt(key, 30);
    }
}
