// Pictures as raw pixels, for screenshots, profile photos and drawn text. The game's own pictures come from the
// atlases (draw/Picture.h).
#pragma once
#include <cstdint>
#include <filesystem>
#include <limits>
#include <optional>
#include <string_view>
#include <vector>

struct Pixels {
    int width = 0, height = 0;
    std::vector<uint8_t> rgba;  // rows from the top; only pixels made for a Texture are premultiplied with alpha
};

// Reads PNG and JPEG; returns nullopt for anything else. Doesn't decode pictures wider or higher than `maxSide`, because a
// small file can hold a picture that fills the memory.
std::optional<Pixels> DecodePicture(std::string_view bytes, int maxSide = std::numeric_limits<int>::max());
std::optional<Pixels> LoadPicture(const std::filesystem::path& file);
bool SavePng(const Pixels& pixels, const std::filesystem::path& file);  // false if it cannot be written
