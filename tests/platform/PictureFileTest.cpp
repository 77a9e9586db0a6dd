#include <SDL_image.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <string>

#include "platform/base/Files.h"
#include "platform/device/PictureFile.h"
#include "support/TempFolder.h"

namespace {
TEST(PictureFile, PngFilesKeepEveryPixel) {
    TempFolder folder;
    Pixels pixels{.width = 3, .height = 2, .rgba = {}};
    for (uint8_t i = 0; i < 3 * 2 * 4; ++i) pixels.rgba.push_back(static_cast<uint8_t>(i * 10));
    ASSERT_TRUE(SavePng(pixels, folder / "new/shot.png"));  // also creates the folder "new"
    auto loaded = LoadPicture(folder / "new/shot.png");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->width, 3);
    EXPECT_EQ(loaded->height, 2);
    EXPECT_EQ(loaded->rgba, pixels.rgba);
    EXPECT_FALSE(SavePng(pixels, "/proc/nowhere/shot.png"));
    const std::string bytes = *ReadFile(folder / "new/shot.png");
    EXPECT_TRUE(DecodePicture(bytes, /*maxSide=*/3));
    EXPECT_FALSE(DecodePicture(bytes, /*maxSide=*/2));
    // A chunk that the decoder ignores, in front of the size and with another one.
    std::string disguised = bytes;
    disguised.insert(8, std::string("\0\0\0\x08prVt\0\0\0\1\0\0\0\1\xAA\xF3\xD1\x59", 20));
    EXPECT_FALSE(DecodePicture(disguised, /*maxSide=*/2));

    // A file that is cut off after the header of a chunk must not keep the game waiting for ever.
    constexpr size_t StartBytes = 33;  // up to the end of the first chunk
    EXPECT_FALSE(DecodePicture(bytes.substr(0, StartBytes) + std::string("\0\0\0\4gAMA", 8)));
}

TEST(PictureFile, ReadsJpegsAndRejectsFilesThatAreNotPictures) {
    TempFolder folder;
    SDL_Surface* orange = SDL_CreateRGBSurfaceWithFormat(0, 16, 8, 24, SDL_PIXELFORMAT_RGB24);
    SDL_FillRect(orange, nullptr, SDL_MapRGB(orange->format, 250, 120, 10));
    ASSERT_EQ(IMG_SaveJPG(orange, (folder / "orange.jpg").c_str(), 95), 0);
    SDL_FreeSurface(orange);
    auto loaded = LoadPicture(folder / "orange.jpg");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded->width, 16);
    EXPECT_NEAR(loaded->rgba[0], 250, 4);
    EXPECT_NEAR(loaded->rgba[1], 120, 4);
    EXPECT_EQ(loaded->rgba[3], 255);
    std::string padded = *ReadFile(folder / "orange.jpg");
    padded.insert(2, "\xFF");  // the standard allows this
    EXPECT_TRUE(DecodePicture(padded, /*maxSide=*/16));
    EXPECT_FALSE(DecodePicture(padded, /*maxSide=*/15));
    // FF D0 has no length. If the next segment's marker, FF E0, counted as one, the size would seem to be 1 x 1.
    std::string segment = "\xFF\xE0\xFF\xFF" + std::string(0xFFFD, ' ');
    segment.replace(0xFFE0, 9, std::string("\xFF\xC0\0\x11\x08\0\1\0\1", 9));
    std::string disguised = *ReadFile(folder / "orange.jpg");
    disguised.insert(2, "\xFF\xD0" + segment);
    EXPECT_FALSE(DecodePicture(disguised, /*maxSide=*/15));

    for (const char* invalid : {"", "<html>", "\x89PNG\r\n\x1a\n"}) EXPECT_FALSE(DecodePicture(invalid));
    EXPECT_FALSE(LoadPicture(folder / "missing.png"));
}
}
