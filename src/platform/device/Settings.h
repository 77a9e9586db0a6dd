// The game's configuration: servers, links, debug tools and the window. It holds neither secrets nor the
// player's own settings. content/settings.json applies to everyone; a settings.json in the data folder
// overrides it on this machine.
#pragma once
#include <filesystem>
#include <string>

struct Settings {
    std::string webAddress;  // URL of the packs and balance tables; "" means the folder build/webhost
    // URL of the game server, including the final "/api2/". "file://FOLDER" starts a local test server that keeps
    // its data in FOLDER; "" does the same with the folder `server` in the player's data folder.
    std::string serverAddress;
    std::string friends;         // the social network: "test" simulates one, "" means none
    std::string supportAddress;  // email address for players who need help
    // Links that begin with / are relative to webAddress.
    std::string privacyLink = "/privacy.html";
    std::string storeLink = "/store.html";  // the game's page in the app store
    std::string pageLink = "/page.html";    // the game's page in the social network
    std::string newsletterLink = "/newsletter.html";
    std::string countryLink = "/country.json";  // returns {"countryCode": "DE"} for the caller's country
    bool testerTools = false;                   // F1 opens the debug window
    int windowWidth = 0, windowHeight = 0;      // 0: suits the screen, see Window::InitialSize
    std::string language;  // such as "German"; "" means the player's choice, or else the system language

    void Read(const std::filesystem::path& file);  // applies the settings in the file, if it exists
};

Settings& TheSettings();
