/*
 * Checks which of the seven daily gifts the player gets and when. The first test passes fixed
 * times and a stored day straight to DailyGift::At() and needs no running game. The others write
 * the two stored keys, move the clock in play.now and look at what DailyGift::Current() or the
 * screen makes of them.
 */
#include <gtest/gtest.h>

#include <optional>

#include "platform/text/Translations.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Text.h"
#include "state/DailyGift.h"
#include "state/GameConstan.h"
#include "support/QuietMap.h"

static constexpr int Day = 86400;  // in seconds

TEST(DailyGift, AdvancesEveryDayAndStartsAgainAfterAGap) {
    struct Case {
        const char *now, *lastTaken;
        int nextDay;  // as stored
        int day;      // the gift that the player gets, 1 to 7
        bool isAvailable;
    };
    // The calendar date decides, not the time that has passed. In the first case two minutes
    // across midnight are enough for gift 4, while almost 24 hours within 1 June are not. In the
    // third case 2 June was missed, so the player starts again at gift 1. The last case limits a
    // stored 99 to 7.
    for (auto [now, lastTaken, nextDay, day, isAvailable] : {
             Case{"2026-06-02 00:01:00", "2026-06-01 23:59:00", 4, 4, true},
             {"2026-06-01 23:59:00", "2026-06-01 00:01:00", 4, 4, false},
             {"2026-06-03 00:01:00", "2026-06-01 23:59:00", 4, 1, true},
             {"2027-01-01 00:01:00", "2026-12-31 23:59:00", 4, 4, true},
             {"2027-01-01 00:01:00", "2026-12-30 23:59:00", 4, 4, true},  // days missed before 1 January don't count
             {"2028-12-31 12:00:00", "2028-12-30 12:00:00", 4, 4, true},  // in a leap year
             {"2027-01-03 12:00:00", "2026-12-31 12:00:00", 4, 1, true},
             {"2026-06-01 12:00:00", nullptr, 1, 1, true},
             {"2026-06-02 12:00:00", "2026-06-01 12:00:00", 99, 7, true},  // a damaged value
         }) {
        // No last time means that the player has never taken a gift.
        DailyGift gift = DailyGift::At(*DateTime::Parse(now),
                                       lastTaken ? DateTime::Parse(lastTaken) : std::nullopt, nextDay);
        EXPECT_EQ(gift.day, day) << now;
        EXPECT_EQ(gift.isAvailable, isAvailable) << now;
    }
}

// The stored key "TimeLogin" says when the last gift was taken, and "DailyBonus" which of the seven is next.
struct DailyBonus : QuietMap {
    DailyBonus() { allowedDueScreens = {"daily-bonus"}; }
};

// If the stored time is in the future or unreadable, the current time counts instead.
TEST_F(DailyBonus, AWrongClockDelaysAGiftByADayAtMost) {
    for (const char* wrongTime : {"2031-01-01 12:00:00", "yesterday"}) {
        // Set again in each round, because the previous round has moved the clock on by a day.
        play.now = DateTime::Of(2026, 6, 1, 12);
        Storage().SetString("TimeLogin", wrongTime);
        Storage().SetInt("DailyBonus", 3);
        // This check must come before the clock moves: the gift is due a day later only if the
        // moment that replaces the wrong time stays at 1 June.
        EXPECT_FALSE(DailyGift::Current().isAvailable) << wrongTime;
        play.now = play.now + Day;
        EXPECT_TRUE(DailyGift::Current().isAvailable) << wrongTime;
        EXPECT_EQ(DailyGift::Current().day, 3) << wrongTime;
    }
}

TEST_F(DailyBonus, TheGiftIsGrantedOnceADay) {
    Storage().SetString("TimeLogin", (play.now + -Day).ToString());
    Storage().SetInt("DailyBonus", 3);
    OpenQuietMap();
    ASSERT_EQ(TopPopupName(), "daily-bonus") << "the daily bonus should open by itself";
    play.Advance(1s);
    // The array starts at 0, so gift 3 has index 2.
    const int coins = GameConstan.GetCoin(), gift = GameSetting._infoDaily[2].Coin;  // of day 3
    EXPECT_EQ(play.Find<Text>("day-3/number")->PlainText(), std::to_string(gift));
    EXPECT_EQ(play.Find<Image>("day-3/picture")->picture.Name(), "screens/parts/coin-pile");
    EXPECT_TRUE(play.IsShown("day-2/taken") && !play.IsShown("day-3/taken"));
    play.Tap("button-claim");
    play.Advance(0.2s);
    EXPECT_EQ(GameConstan.GetCoin(), coins)
        << "the coins should not be added before they have reached the wallet";
    // The running game still reports the old balance here, but a game killed at this moment must
    // come back with the gift.
    EXPECT_EQ(ValueIfKilledNow([] { return GameConstan.GetCoin(); }), coins + gift);
    play.Advance(3s);
    EXPECT_EQ(GameConstan.GetCoin(), coins + gift);
    EXPECT_TRUE(play.IsShown("day-4/today")) << "the next gift should be marked";
    play.Tap("daily-bonus/button-claim");  // now only closes the screen, because the next gift is due tomorrow
    play.Advance(2s);
    ASSERT_EQ(TopPopupName(), "level-start") << "the next level should open afterwards";
    play.Tap("level-start/button-close");
    play.Advance(1s);
    play.Tap("button-daily");
    play.Advance(1s);
    EXPECT_EQ(TopPopupName(), "daily-bonus");
    EXPECT_EQ(play.Find<Text>("daily-bonus/text-Collect")->PlainText(), Translate("Continue"));
    // Claiming has moved the stored day from 3 to 4, although gift 4 is not due yet.
    EXPECT_EQ(Storage().GetInt("DailyBonus"), 4);
    // The screen stays open while the date changes, so it has to notice the new day by itself.
    play.now = play.now + Day;
    play.Advance(1s);
    EXPECT_EQ(play.Find<Text>("daily-bonus/text-Collect")->PlainText(), Translate("Collect"))
        << "the open calendar should offer the next day's gift";
}
