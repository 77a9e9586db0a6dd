// Packs are downloads with the pictures and songs of later worlds, restaurants and parts of the resort, which
// aren't shipped with the game. Installing a pack unpacks it into the download folder and stores its version. The
// newest versions on the web host are in GameSetting.versionBundle. Restaurants.h lists the packs of worlds and
// restaurants. The pack name "" stands for contents shipped with the game and always counts as installed.
// The packs that the shop sells are something else.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct World;

struct Pack {
    std::string name;                 // "map3": also the name of the archive on the web host
    std::string newestVersionKey;     // "Map3": key of the newest version in versionBundle
    std::string installedVersionKey;  // "BundleMap3": stored key of the installed version
    std::string analyticsSource;  // "BBQ": what analytics records; if "", where the player asked for the pack
};

namespace Packs {
const std::vector<Pack>& All();
const Pack* Find(std::string_view name);  // null for "" and unknown names
std::string_view NameForScene(int scene);

bool IsInstalled(std::string_view name);
// The pack is installed, and no newer version is known. Offline, every installed pack counts as current.
bool IsCurrent(std::string_view name);
// The pack can be used: it is current, or AllowOutdated() was called for it.
bool IsReady(std::string_view name);
// Call this when the player goes on without the newest version, for example because the download took too long.
// Applies until the program ends or the web host has a version that is newer still.
void AllowOutdated(std::string_view name);
// The world whose map a level or the resort leads back to: GameSetting.IDWorldMap. If that map isn't installed any more,
// selects the first world, from which the player can download it again.
const World& SelectInstalledWorld();
bool Mount(std::string_view name);  // registers the pack's pictures and songs; returns false if it isn't installed
void MountAll();  // mounts all installed packs, because maps and popups also show pictures of other restaurants

// Where to download the newest version to. Each version has its own file.
std::filesystem::path ArchiveFile(const Pack& pack);
void RemoveOutdatedDownloads(const Pack& pack);  // what has arrived of other versions; installed ones stay
// Replaces the installed pack with a downloaded archive. If the program is killed, one version stays intact.
enum class InstallResult { Installed, Damaged, NoRoom };
InstallResult Install(std::string_view name, const std::filesystem::path& archive);
void Uninstall(std::string_view name);  // for a pack that doesn't fit this version of the game

// Uses the packs from the content build, so that all count as installed; without one, mounts the downloaded packs. For
// tests, benchmarks, screenshots and the command-line options that open a scene or level directly.
void UseBuildOutput();
void UseDownloaded();  // uses downloaded packs again
}  // namespace Packs
