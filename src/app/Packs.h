// Packs hold the pictures and songs that are downloaded instead of shipped: worlds, restaurants, parts of the resort.
// An installed pack lies unpacked in the download folder, and its version is stored. GameSetting.versionBundle has
// the newest versions. Restaurants.h says which pack a place needs; the name "" needs no download and always counts
// as installed.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct Pack {
    std::string name;      // "map3": also the name of its archive on the web host
    std::string suffix;    // "Map3": key of its newest version in versionBundle
    std::string key;       // "BundleMap3": stored key of the installed version; these names are historical
    std::string location;  // for the analytics; "": the place where the player asked for it
};

namespace Packs {
const std::vector<Pack>& All();
const Pack* Find(std::string_view name);
std::string_view OfScene(int scene);

bool IsInstalled(std::string_view name);
bool IsCurrent(std::string_view name);  // installed, and the web host has no newer one as far as is known
// Can be played with: either current, or an older version that the player settled for until the next start because
// the newer one didn't arrive or he didn't want to wait.
bool IsReady(std::string_view name);
void AllowOutdated(std::string_view name);
bool Mount(std::string_view name);  // registers its pictures and songs; false if the pack isn't installed
void MountAll();  // all installed ones, at the start: screens show pictures of places not entered yet

// Replaces a pack with a downloaded archive. If the program is killed meanwhile, the old or the new one remains.
enum class InstallResult { Installed, Damaged, NoRoom };
InstallResult Install(std::string_view name, const std::filesystem::path& archive);
void Uninstall(std::string_view name);  // it doesn't fit this program: the player is offered the download again

// Uses the packs of the content build, so that all count as installed: for tests, measurements and screenshots.
void UseBuildOutput();
void UseDownloaded();  // back to the downloaded ones
}  // namespace Packs
