// What the game asks of the machine it runs on.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"

class Device {
  public:
    std::filesystem::path DataFolder() const;  // the player's own files
    // For what came from the web. Archives are unpacked here and may replace each other's files, so nothing of
    // the player's own lies in it.
    std::filesystem::path DownloadFolder() const { return DataFolder() / "downloads"; }
    std::filesystem::path AssetFolder() const;  // build/assets, or what the program was told
    std::string Id();                           // made once, kept beside the store, not in it
    std::string SystemLanguage() const;         // "de", "en" ...
    std::string SystemInfo() const;             // one line for support mails
    std::string AppVersion() const;
    bool OpenLink(const std::string& address);  // http(s), mailto and pages of our own web folder only; false: nothing opened
    void Quit();  // only asks: the main loop ends with this frame, then calls onQuit

    Vec2 canvas{1280, 720};  // what is visible, in canvas units: 720 high on wide screens, 1280 wide on narrow ones
    Rect safeArea{{-640, -360}, {1280, 720}};  // free of notches

    // Called when the window is hidden or minimised and when it comes back; losing the focus alone does not count.
    std::vector<std::function<void(bool hidden)>> onBackground;
    std::vector<std::function<void()>> onQuit;
    std::function<void(const std::string&)> openLink;  // a test looks here instead of opening a browser
    bool wantsToQuit = false;
};

Device& TheDevice();
