#include "app/Packs.h"

#include <algorithm>
#include <map>
#include <system_error>
#include <utility>

#include "app/VersionFile.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/draw/Pictures.h"
#include "platform/net/Digest.h"
#include "platform/net/Unzip.h"
#include "platform/sound/Sound.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace fs = std::filesystem;

namespace {
bool usesBuildOutput = false;
std::map<std::string, fs::path> mountedFolders;      // by pack: the folder with its pictures and songs
std::map<fs::path, bool> checkedFolders;             // IsComplete() for each folder checked since the start
std::map<std::string, std::string> skippedVersions;  // by pack: a newer version that the player does without

// The version comes from the web host. It is hashed so that a text such as "../.." can't lead to another folder.
fs::path FolderOf(const Pack& pack, const std::string& version) {
    return TheDevice().DownloadFolder() / "packs" / pack.name / Sha256(version).substr(0, 12);
}
fs::path FolderOf(const Pack& pack) { return FolderOf(pack, Storage().GetString(pack.installedVersionKey)); }

void MountFolder(const std::string& pack, const fs::path& folder) {
    if (std::exchange(mountedFolders[pack], folder) == folder) return;
    Pictures::AddPack(folder);
    if (fs::path songs = folder / "sounds"; fs::exists(songs)) TheSound().AddClips(songs);
}

std::string SizeInBytes(const fs::path& folder) {
    uintmax_t bytes = 0;
    std::error_code ignored;
    for (auto& entry : fs::recursive_directory_iterator(folder, ignored))
        if (entry.is_regular_file(ignored)) bytes += entry.file_size(ignored);
    return std::to_string(bytes);
}

std::string SizeKey(const Pack& pack) { return pack.installedVersionKey + "_bytes"; }

// Compares the folder's size with the stored one, because a power cut after a download can leave empty files.
// Without a stored size, the pack counts as complete.
bool IsComplete(const Pack& pack) {
    const fs::path folder = FolderOf(pack);
    if (!fs::exists(folder)) return false;
    auto [checked, isNew] = checkedFolders.try_emplace(folder);
    if (isNew) {
        const std::string size = SizeInBytes(folder);
        checked->second = Storage().GetString(SizeKey(pack), size) == size;
    }
    return checked->second;
}

void RemoveOtherVersions(const fs::path& current) {
    std::error_code ignored;
    for (auto& entry : fs::directory_iterator(current.parent_path(), ignored))
        if (entry.path() != current) fs::remove_all(entry.path(), ignored);
}
}  // namespace

const std::vector<Pack>& Packs::All() {
    static const std::vector<Pack> all = [] {
        // Name, key in versionBundle, stored key, name in the analytics. The names are historical: "map3" is the map
        // of world 2, see Restaurants.h.
        std::vector<Pack> packs{
            {"map3", "Map3", "BundleMap3", ""},          {"map2", "Map2", "BundleMap2", ""},
            {"bbq", "Res4", "GR_BundleRes4", "BBQ"},     {"kfc", "Res5", "GR_BundleRes5", "KFC"},
            {"pizza", "Res6", "GR_BundleRes6", "PIZZA"}, {"seafood", "Res7", "GR_BundleRes7_201", "SEAFOOD"},
            {"cake", "Res8", "GR_BundleRes8", "CAKE"},   {"res9", "Res9", "GR_BundleRes9", "Buffet"}};
        for (std::string area : {"4", "5", "6", "7", "8", "9"})
            packs.push_back({"resort" + area, "Resort" + area, "BundleResort" + area, "resort" + area});
        return packs;
    }();
    return all;
}

const Pack* Packs::Find(std::string_view name) {
    auto found = std::ranges::find(All(), name, &Pack::name);
    return found == All().end() ? nullptr : &*found;
}

std::string_view Packs::NameForScene(int scene) {
    for (const World& world : Worlds)
        if (world.scene == scene) return world.pack;
    for (const Restaurant& restaurant : Restaurants)
        if (restaurant.scene == scene) return restaurant.pack;
    return "";
}

bool Packs::IsInstalled(std::string_view name) {
    const Pack* pack = Find(name);
    return !pack || usesBuildOutput || (Storage().HasKey(pack->installedVersionKey) && IsComplete(*pack));
}

bool Packs::IsCurrent(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuildOutput) return true;
    if (!IsInstalled(name)) return false;
    const std::string& newest = GameSetting.versionBundle[pack->newestVersionKey];
    // Offline, the installed version counts as current, because no other can be downloaded.
    return newest.empty() || newest == Storage().GetString(pack->installedVersionKey) ||
           !GameConstan.HasInternet();
}

bool Packs::IsReady(std::string_view name) {
    if (IsCurrent(name)) return true;
    const Pack& pack = *Find(name);
    return IsInstalled(name) && skippedVersions.contains(pack.name) &&
           skippedVersions[pack.name] == GameSetting.versionBundle[pack.newestVersionKey];
}

void Packs::AllowOutdated(std::string_view name) {
    if (const Pack* pack = Find(name))
        skippedVersions[pack->name] = GameSetting.versionBundle[pack->newestVersionKey];
}

const World& Packs::SelectInstalledWorld() {
    const World* world = FindWorld(GameSetting.IDWorldMap);
    if (world && IsInstalled(world->pack)) return *world;
    GameSetting.IDWorldMap = Worlds[0].id;
    GameSetting.LastPlayedLevel() = 0;
    return Worlds[0];
}

bool Packs::Mount(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuildOutput) return true;
    if (!IsInstalled(name)) return false;
    MountFolder(pack->name, FolderOf(*pack));
    return true;
}

void Packs::MountAll() {
    for (const Pack& pack : All()) Mount(pack.name);
}

fs::path Packs::ArchiveFile(const Pack& pack) {
    return FolderOf(pack, GameSetting.versionBundle[pack.newestVersionKey]) += ".zip";
}

void Packs::RemoveOutdatedDownloads(const Pack& pack) {
    const fs::path archive = ArchiveFile(pack);
    std::error_code ignored;
    for (auto& entry : fs::directory_iterator(archive.parent_path(), ignored))
        if (entry.is_regular_file(ignored) && entry.path().stem() != archive.filename())  // keeps "archive.zip.part"
            fs::remove(entry.path(), ignored);
}

Packs::InstallResult Packs::Install(std::string_view name, const fs::path& archive) {
    const Pack& pack = *Find(name);
    const std::string version = GameSetting.versionBundle[pack.newestVersionKey];
    std::error_code ignored;
    if (VersionFile::IsChecksum(version) && Sha256OfFile(archive) != version) {
        fs::remove(archive, ignored);
        return InstallResult::Damaged;
    }
    const fs::path folder = FolderOf(pack, version);
    fs::remove_all(folder, ignored);  // exists if the pack is damaged, or if the program was killed while unpacking
    mountedFolders.erase(pack.name);
    checkedFolders.erase(folder);
    bool isUnpacked = Unzip(archive, folder);
    fs::remove(archive, ignored);
    if (!isUnpacked) {
        fs::remove_all(folder, ignored);
        // An archive with the right checksum is intact, so the disk must be full.
        return VersionFile::IsChecksum(version) ? InstallResult::NoRoom : InstallResult::Damaged;
    }
    Storage().Batch([&] {
        Storage().SetString(pack.installedVersionKey, version);
        Storage().SetString(SizeKey(pack), SizeInBytes(folder));
    });
    // If Flush() fails, the stored key may still name the old version.
    if (Storage().Flush()) RemoveOtherVersions(folder);
    return InstallResult::Installed;
}

void Packs::Uninstall(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuildOutput) return;
    LogWarning("the pack " + pack->name +
               " does not fit this version of the game and must be downloaded again");
    Storage().DeleteKey(pack->installedVersionKey);  // the files stay until the next Install()
}

// The content build leaves the packs, already unpacked, in build/packs next to build/assets. An installed game has only
// those that the player has downloaded.
void Packs::UseBuildOutput() {
    const fs::path folder = TheDevice().AssetFolder().parent_path() / "packs";
    usesBuildOutput = fs::exists(folder);
    if (!usesBuildOutput) return MountAll();
    for (auto& pack : fs::directory_iterator(folder)) MountFolder(pack.path().filename(), pack);
}
void Packs::UseDownloaded() { usesBuildOutput = false; }
