#include "state/MyUtils.h"

#include "platform/device/Device.h"
#include "platform/net/Digest.h"

namespace {
std::filesystem::path FileOf(const std::string& url) {
    return TheDevice().DataFolder() / "CachedImages" / Md5(url);
}
}  // namespace

bool MyUtils::CacheImage(const Pixels& picture, const std::string& url) {
    return SavePng(picture, FileOf(url));
}

std::optional<Pixels> MyUtils::LoadImageCache(const std::string& url) { return LoadPicture(FileOf(url)); }
