// Pictures and songs that are not shipped with the game but downloaded: worlds, restaurants, parts of the resort. One lies
// unpacked in the download folder, and its stored key tells which version; what the web host has now stands in
// GameSetting.versionBundle. Restaurants.h says who needs which pack; the name "" is nothing to download and always there.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

struct Pack {
    std::string name;      // "map3": of its archive on the web host
    std::string suffix;    // "Map3": of its version
    std::string key;       // "BundleMap3": what is stored, and since when it has always been called
    std::string location;  // for the statistics; "" is where the player asked for it
};

namespace Packs {
const std::vector<Pack>& All();
const Pack* Find(std::string_view name);
std::string_view OfScene(int scene);

bool IsThere(std::string_view name);
bool IsCurrent(std::string_view name);  // and the web host has no other one, as far as is known
// To be played with: the newest, or the older one a player settled for until the next start, because the newer one did not
// come or he had no time for it.
bool IsReady(std::string_view name);
void SettleFor(std::string_view name);
bool Open(std::string_view name);  // its pictures and songs are known from now on; false if it is not there
void OpenAll();  // that are there: at the start, so that no screen lacks a picture of a place not yet entered

// Takes a downloaded archive in place of what is there. A kill at any moment leaves the old pack or the new one.
enum class Taken { Yes, Damaged, NoRoom };
Taken Accept(std::string_view name, const std::filesystem::path& archive);
void Forget(std::string_view name);  // it does not fit this program: the player is offered it anew

// From now on all packs count as there, as the content build left them: for tests, measurements and pictures.
void UseBuilt();
void UseDownloaded();  // ends that
}  // namespace Packs
