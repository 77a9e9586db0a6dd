/*
 * Saves pictures as PNG files and loads them again; both ways build the path with CacheFile, so a
 * URL leads back to its own file.
 */
#include "state/MyUtils.h"

#include <filesystem>

#include "platform/device/Device.h"
#include "platform/net/Digest.h"

namespace {
std::filesystem::path CacheFile(const std::string& url) {
    return TheDevice().DataFolder() / "CachedImages" / Md5(url);  // a URL isn't a valid file name
}
}  // namespace

bool MyUtils::CacheImage(const Pixels& picture, const std::string& url) {
    return SavePng(picture, CacheFile(url));
}

std::optional<Pixels> MyUtils::LoadImageCache(const std::string& url) { return LoadPicture(CacheFile(url)); }
