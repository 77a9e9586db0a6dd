/*
 * Checks that a DateTime survives being written and read back, and that other formats, impossible
 * days and trailing spaces are refused.
 */
#include <gtest/gtest.h>

#include "platform/base/Calendar.h"

TEST(Calendar, ParsesOnlyItsOwnFormat) {
    DateTime time = DateTime::Of(2026, 3, 1, 18, 5, 9);
    EXPECT_EQ(time.ToString(), "2026-03-01 18:05:09");
    EXPECT_EQ(DateTime::Parse("2026-03-01 18:05:09"), time);
    for (const char* invalid :
         {"", "soon", "2026-02-31 10:00:00", "2026-03-01", "03/01/2026 18:05:09", "2026-03-01 18:05:09 "})
        EXPECT_FALSE(DateTime::Parse(invalid)) << invalid;
}
