// The device that the game runs on: its folders, language, browser and screen. It also reports when the player
// leaves the game.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"

class Device {
  public:
    std::filesystem::path DataFolder() const;  // saved game and settings; $SKILLET_DATA if set
    bool CreateDataFolder() const;             // true if it already exists; false if it can't be created
    // For downloads only. Installing them deletes files here, so the player's own data must be elsewhere.
    std::filesystem::path DownloadFolder() const { return DataFolder() / "downloads"; }
    std::filesystem::path AssetFolder() const;  // $SKILLET_ASSETS, or the folder that ships with the program
    // A random ID, created on first use. It has a file of its own, so that loading a saved game from another device
    // can't change it. It doesn't depend on the computer: two installed systems can share a home folder, and a live
    // system gets a new machine id at each start.
    std::string Id() const;
    std::string SystemLanguage() const;  // "de", "en" ...; "en" if unknown
    std::string SystemInfo() const;      // "Linux 6.1.0 x86_64, 8 cores, 15800 MB"
    std::string AppVersion() const;
    // Opens only http(s) and mailto links, and file:// links to pages in HttpClient::webFolder. Returns false if
    // nothing was opened.
    bool OpenLink(const std::string& url);
    void Quit();  // the main loop ends after this frame; then onQuit is called

    Vec2 canvasSize{1280, 720};  // in canvas units: 720 high on wide screens, 1280 wide on narrow ones
    Rect safeArea{{-640, -360}, {1280, 720}};  // the part of the canvas that no notch covers; on desktops, all of it

    // Called when the player minimises or closes the game, turns to another window or has left a level alone for a while,
    // and when they come back.
    std::vector<std::function<void(bool isInBackground)>> onBackgroundChange;
    std::vector<std::function<void()>> onQuit;
    // Called when the player closes the window. If it returns true, the game stays open.
    std::function<bool()> keepsWindowOpen;
    std::function<void(const std::string& url)> fakeBrowser;  // for tests: called instead of opening a browser
    bool isQuitRequested = false;
};

Device& TheDevice();
