// What the game needs from the machine it runs on.
#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "platform/base/Vec2.h"

class Device {
  public:
    std::filesystem::path DataFolder() const;  // the player's own files
    // For downloads. Archives are unpacked here and may overwrite each other's files, so none of the player's
    // own data belongs here.
    std::filesystem::path DownloadFolder() const { return DataFolder() / "downloads"; }
    std::filesystem::path AssetFolder() const;  // $SKILLET_ASSETS, or the folder near the program
    std::string Id();                           // created once; stored next to the key-value store, not in it
    std::string SystemLanguage() const;         // "de", "en" ...
    std::string SystemInfo() const;             // one line for support mails
    std::string AppVersion() const;
    // Opens only http(s) and mailto links and pages of our own web folder. Returns false if nothing was opened.
    bool OpenLink(const std::string& address);
    void Quit();  // only a request: the main loop ends after this frame and calls onQuit

    Vec2 canvas{1280, 720};  // the visible canvas units: 720 high on wide screens, 1280 wide on narrow ones
    Rect safeArea{{-640, -360}, {1280, 720}};  // free of notches

    // Called when the window is hidden or minimised and when it comes back; losing the focus alone does not count.
    std::vector<std::function<void(bool hidden)>> onBackground;
    std::vector<std::function<void()>> onQuit;
    std::function<void(const std::string&)> openLink;  // tests set this instead of opening a browser
    bool wantsToQuit = false;
};

Device& TheDevice();
