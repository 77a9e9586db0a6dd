// Pictures from the web, kept in the player's folder by their address.
#pragma once
#include <optional>
#include <string>

#include "platform/device/PictureFile.h"

namespace MyUtils {
bool CacheImage(const Pixels& picture, const std::string& url);  // false if the disk refused
std::optional<Pixels> LoadImageCache(const std::string& url);
}  // namespace MyUtils
