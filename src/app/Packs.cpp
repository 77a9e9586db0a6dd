#include "app/Packs.h"

#include "platform/device/Device.h"
#include "platform/draw/Pictures.h"
#include "platform/sound/Sound.h"

namespace fs = std::filesystem;

namespace {
void OpenFolder(const fs::path& pack) {
    Pictures::AddFolder(pack);
    if (fs::path songs = pack / "sounds"; fs::exists(songs)) TheSound().AddClips(songs);
}
}  // namespace

void Packs::UseBuilt() {
    std::error_code none;
    for (auto& pack : fs::directory_iterator(TheDevice().AssetFolder().parent_path() / "packs", none))
        OpenFolder(pack);
}
