/*
 * Puts tiny pictures into the cache by URL and reads them back: a newer picture replaces the older
 * one.
 */
#include <gtest/gtest.h>

#include "state/MyUtils.h"

TEST(PictureCache, KeepsOnePictureForEachUrl) {
    Pixels red{1, 1, {255, 0, 0, 255}}, blue{2, 1, {0, 0, 255, 255, 0, 0, 255, 255}};
    // Its slashes and "?" can't stand in a file name on every system.
    const char* urlUnfitAsFileName = "https://a/../2?x=%2F";
    EXPECT_FALSE(MyUtils::LoadImageCache("https://a/1"));
    EXPECT_TRUE(MyUtils::CacheImage(red, "https://a/1"));
    EXPECT_TRUE(MyUtils::CacheImage(red, urlUnfitAsFileName));
    EXPECT_TRUE(MyUtils::CacheImage(blue, "https://a/1"));
    EXPECT_EQ(MyUtils::LoadImageCache("https://a/1")->rgba, blue.rgba);
    EXPECT_EQ(MyUtils::LoadImageCache(urlUnfitAsFileName)->rgba, red.rgba);
}
