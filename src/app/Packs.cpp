#include "app/Packs.h"

#include "app/VersionFile.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/draw/Pictures.h"
#include "platform/net/Digest.h"
#include "platform/net/Unzip.h"
#include "platform/sound/Sound.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "state/Restaurants.h"

namespace fs = std::filesystem;

namespace {
bool usesBuilt = false;
std::map<std::string, fs::path> opened;         // the folder with the pictures and songs of each pack
std::map<fs::path, bool> whole;                 // whether a folder is complete, if it was checked in this run
std::map<std::string, std::string> passedOver;  // the newer version that the player does without

// The version comes from the web host and is hashed, so that it can't lead to another folder.
fs::path FolderOf(const Pack& pack, const std::string& version) {
    return TheDevice().DownloadFolder() / "packs" / pack.name / Sha256(version).substr(0, 12);
}
fs::path FolderOf(const Pack& pack) { return FolderOf(pack, Store().GetString(pack.key)); }

void OpenFolder(const std::string& pack, const fs::path& folder) {
    if (std::exchange(opened[pack], folder) == folder) return;
    Pictures::AddFolder(folder);
    if (fs::path songs = folder / "sounds"; fs::exists(songs)) TheSound().AddClips(songs);
}

std::string BytesIn(const fs::path& folder) {
    uintmax_t bytes = 0;
    std::error_code none;
    for (auto& entry : fs::recursive_directory_iterator(folder, none))
        if (entry.is_regular_file(none)) bytes += entry.file_size(none);
    return std::to_string(bytes);
}

std::string BytesKey(const Pack& pack) { return pack.key + "_bytes"; }

// A power cut soon after the download can leave empty files although the key is stored.
bool IsWhole(const Pack& pack) {
    const fs::path folder = FolderOf(pack);
    if (!fs::exists(folder)) return false;
    auto [found, isNew] = whole.try_emplace(folder);
    if (isNew) {
        const std::string bytes = BytesIn(folder);
        found->second = Store().GetString(BytesKey(pack), bytes) == bytes;
    }
    return found->second;
}

void RemoveOthers(const fs::path& current) {
    std::error_code none;
    for (auto& entry : fs::directory_iterator(current.parent_path(), none))
        if (entry.path() != current) fs::remove_all(entry.path(), none);
}
}  // namespace

const std::vector<Pack>& Packs::All() {
    static const std::vector<Pack> all = [] {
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

std::string_view Packs::OfScene(int scene) {
    for (const World& one : Worlds)
        if (one.scene == scene) return one.pack;
    for (const Restaurant& one : Restaurants)
        if (one.scene == scene) return one.pack;
    return "";
}

bool Packs::IsThere(std::string_view name) {
    const Pack* pack = Find(name);
    return !pack || usesBuilt || (Store().HasKey(pack->key) && IsWhole(*pack));
}

bool Packs::IsCurrent(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuilt) return true;
    if (!IsThere(name)) return false;
    const std::string& newest = GameSetting.versionBundle[pack->suffix];
    return newest.empty() || newest == Store().GetString(pack->key) || !GameConstan.HasInternet();
}

bool Packs::IsReady(std::string_view name) {
    if (IsCurrent(name)) return true;
    const Pack& pack = *Find(name);
    return IsThere(name) && passedOver.contains(pack.name) &&
           passedOver[pack.name] == GameSetting.versionBundle[pack.suffix];
}

void Packs::SettleFor(std::string_view name) {
    if (const Pack* pack = Find(name)) passedOver[pack->name] = GameSetting.versionBundle[pack->suffix];
}

bool Packs::Open(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuilt) return true;
    if (!IsThere(name)) return false;
    OpenFolder(pack->name, FolderOf(*pack));
    return true;
}

void Packs::OpenAll() {
    for (const Pack& pack : All()) Open(pack.name);
}

Packs::Taken Packs::Accept(std::string_view name, const fs::path& archive) {
    const Pack& pack = *Find(name);
    const std::string version = GameSetting.versionBundle[pack.suffix];
    std::error_code none;
    if (VersionFile::IsSum(version) && Sha256OfFile(archive) != version) {
        fs::remove(archive, none);
        return Taken::Damaged;
    }
    const fs::path folder = FolderOf(pack, version);
    fs::remove_all(folder, none);  // left by a run that ended while unpacking
    opened.erase(pack.name), whole.erase(folder);
    bool unpacked = Unzip(archive, folder);
    fs::remove(archive, none);
    if (!unpacked) {
        fs::remove_all(folder, none);
        // An archive that arrived complete can be unpacked, so the disk must be full.
        return VersionFile::IsSum(version) ? Taken::NoRoom : Taken::Damaged;
    }
    Store().Batch([&] {
        Store().SetString(pack.key, version);
        Store().SetString(BytesKey(pack), BytesIn(folder));
    });
    if (Store().Flush()) RemoveOthers(folder);  // otherwise the stored key may still name the older one
    return Taken::Yes;
}

void Packs::Forget(std::string_view name) {
    const Pack* pack = Find(name);
    if (!pack || usesBuilt) return;
    LogWarning("the pack " + pack->name + " does not fit this version of the game");
    Store().DeleteKey(pack->key);
}

void Packs::UseBuilt() {
    usesBuilt = true;
    std::error_code none;
    for (auto& pack : fs::directory_iterator(TheDevice().AssetFolder().parent_path() / "packs", none))
        OpenFolder(pack.path().filename(), pack);
}
void Packs::UseDownloaded() { usesBuilt = false; }
