#include <gtest/gtest.h>

#include "platform/storage/KeyValueStore.h"
#include "state/StoredTime.h"
#include "state/UserDataUtils.h"

namespace {
const DateTime noon = DateTime::Of(2026, 6, 1, 12);

// Some waits begin at a stored time, such as that of the last free spin. If the time is unreadable, or in the future
// because the clock was wrong, the wait begins again.
TEST(StoredTime, AWrongClockCostsOneWaitAtMost) {
    DateTime now = noon;
    SetClock([&] { return now; });
    Storage().DeleteAll();
    EXPECT_FALSE(StoredTime("FreeSpin"));
    EXPECT_FALSE(Storage().HasKey("FreeSpin"));
    UserDataUtils::SetString("FreeSpin", "2026-06-01 11:59:59");
    EXPECT_EQ(StoredTime("FreeSpin"), noon + -1);
    for (const char* wrong : {"2031-01-01 00:00:00", "01/06/2026 11:00"}) {  // in the future; in another format
        now = noon;
        UserDataUtils::SetString("FreeSpin", wrong);
        EXPECT_EQ(StoredTime("FreeSpin"), noon) << wrong;
        now = noon + 60;
        EXPECT_EQ(StoredTime("FreeSpin"), noon) << wrong << ": the corrected time should not move";
    }
    Storage().SetInt("FreeSpin", 7);  // not a text, so the current time counts, too
    EXPECT_EQ(StoredTime("FreeSpin"), now);

    Storage().SetString("Sale", "soon");
    EXPECT_EQ(SecondsUntilEnd("Sale", 3600), 0) << "a sale whose end can't be read should be over";
    Storage().DeleteAll();
    SetClock(nullptr);
}

// Without a battery, a computer's clock is years behind until the network corrects it.
TEST(StoredTime, AClockThatIsBehindForAWhileCostsNothing) {
    DateTime now = noon;
    SetClock([&] { return now; });
    Storage().SetString("FreeSpin", (noon + -60).ToString());
    Storage().SetString("Sale", (noon + 600).ToString());
    for (DateTime behind : {DateTime(), DateTime::Of(2025, 9, 1)}) {
        now = behind;
        EXPECT_EQ(StoredTime("FreeSpin"), behind);
        EXPECT_EQ(SecondsUntilEnd("Sale", 3600), 3600);
        now = noon;
        EXPECT_EQ(StoredTime("FreeSpin"), noon + -60) << behind.ToString();
        EXPECT_EQ(SecondsUntilEnd("Sale", 3600), 600) << behind.ToString();
    }
    Storage().DeleteAll();
    SetClock(nullptr);
}
}  // namespace
