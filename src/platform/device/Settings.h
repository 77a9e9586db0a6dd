// What the makers of the game, a tester or a web host decide: no secrets and nothing of the player's progress.
// content/settings.json says it for everyone, a settings.json in the data folder for this machine.
#pragma once
#include <filesystem>
#include <string>

struct Settings {
    std::string webAddress;  // of the host of packs and database; "" becomes the folder build/webhost
    // Of the game server, up to ".../api2/". "file://FOLDER" has the program itself serve it from there, "" from a folder of
    // this device.
    std::string serverAddress;
    std::string friends;  // the social network: "test" invents one, "" is none
    std::string supportAddress;
    // What begins with a / lies on the web host.
    std::string privacyLink = "/privacy.html";
    std::string storeLink = "/store.html";  // the game's page in the store
    std::string pageLink = "/page.html";    // and in the social network
    std::string newsletterLink = "/newsletter.html";
    std::string countryLink = "/country.json";  // answers {"countryCode": "DE"} for who asks
    bool testerTools = false;
    int windowWidth = 1280, windowHeight = 720;
    std::string language;  // "German"; "" leaves it to the player and the system

    void Read(const std::filesystem::path& file);  // what it does not mention stays; no file is no fault
};

Settings& TheSettings();
