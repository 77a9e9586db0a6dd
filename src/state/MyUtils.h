// A cache of pictures from the web, kept in the player's folder by URL.
#pragma once
#include <optional>
#include <string>

#include "platform/device/PictureFile.h"

namespace MyUtils {
bool CacheImage(const Pixels& picture, const std::string& url);  // false if it can't be written
std::optional<Pixels> LoadImageCache(const std::string& url);
}  // namespace MyUtils
