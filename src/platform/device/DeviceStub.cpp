/*
 * Implements a small part of Device without SDL: a shared object, asset folder and version.
 */
#include "platform/device/Device.h"
Device& TheDevice() {
    static Device device;
    return device;
}
std::filesystem::path Device::AssetFolder() const {
    return std::getenv("SKILLET_ASSETS") ? std::getenv("SKILLET_ASSETS") : "build/assets";
}
std::string Device::AppVersion() const { return "1"; }
