// A cache of pictures from the web, stored in the player's data folder under a hash of their URL.
#pragma once
#include <optional>
#include <string>

#include "platform/device/PictureFile.h"

namespace MyUtils {
bool CacheImage(const Pixels& picture, const std::string& url);  // returns false if the file can't be written
std::optional<Pixels> LoadImageCache(const std::string& url);    // nullopt if the picture isn't cached
}  // namespace MyUtils
