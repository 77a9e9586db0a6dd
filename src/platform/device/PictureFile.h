// Pictures as plain points: screenshots on their way to a file, photos of players on their way in.
// What the game draws itself comes out of the atlases (draw/Picture.h).
#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <vector>

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;  // row by row from the top; colours not multiplied by their opacity
};

std::optional<Pixels> DecodePicture(std::string_view bytes);  // PNG or JPEG; none if it is neither or damaged
std::optional<Pixels> LoadPicture(const std::filesystem::path& file);
bool SavePng(const Pixels& pixels, const std::filesystem::path& file);  // false if it cannot be written
