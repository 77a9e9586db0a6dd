// Settings made by the developers, a tester or a web host. They contain no secrets and none of the player's
// progress. content/settings.json applies to everyone; a settings.json in the data folder overrides it on this machine.
#pragma once
#include <filesystem>
#include <string>

struct Settings {
    std::string webAddress;  // host of the packs and the database; "" means the folder build/webhost
    // Address of the game server, up to ".../api2/". With "file://FOLDER" the game runs the server itself,
    // with its data in that folder; with "" in a folder on this device.
    std::string serverAddress;
    std::string friends;  // the social network: "test" simulates one, "" means none
    std::string supportAddress;
    // Links that begin with / are on the web host.
    std::string privacyLink = "/privacy.html";
    std::string storeLink = "/store.html";  // the game's page in the store
    std::string pageLink = "/page.html";    // the game's page in the social network
    std::string newsletterLink = "/newsletter.html";
    std::string countryLink = "/country.json";  // returns {"countryCode": "DE"} for the caller's country
    bool testerTools = false;
    int windowWidth = 1280, windowHeight = 720;
    std::string language;  // "German"; "" leaves it to the player and the system

    void Read(const std::filesystem::path& file);  // other settings stay; the file may be missing
};

Settings& TheSettings();
