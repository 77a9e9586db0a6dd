/*
 * Checks how the device layer finds its data folder, identity and language, which links it opens,
 * and how settings files are layered. The tests steer it through environment variables that last
 * for one scope, temporary folders and a fake browser. The device is shared by all tests, so
 * whatever isn't undone by a scope has to be put back by hand.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <string>
#include <utility>

#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/HttpClient.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"

namespace {
TEST(Device, KeepsItsIdInTheDataFolder) {
    TempFolder first, second;
    std::string id;
    {
        ScopedEnvVar data("SKILLET_DATA", first.path);
        id = TheDevice().Id();
        EXPECT_EQ(TheDevice().Id(), id);
    }
    // The variable has to be read again on each call: a new folder means a new id, even within one
    // run.
    ScopedEnvVar data("SKILLET_DATA", second.path);
    EXPECT_NE(TheDevice().Id(), id);
    // Nobody can create folders in /proc, so this id can't be saved and has to be remembered in
    // memory.
    ScopedEnvVar unusable("SKILLET_DATA", "/proc/skillet-legend");
    id = TheDevice().Id();
    EXPECT_EQ(TheDevice().Id(), id) << "the game server would take each request for another player's";
}

TEST(Device, KeepsANewDataFolderPrivate) {
    TempFolder home;
    // The parent folder "games" doesn't exist yet either, so both levels have to be created.
    ScopedEnvVar data("SKILLET_DATA", home / "games/skillet-legend");
    EXPECT_TRUE(TheDevice().CreateDataFolder());
    EXPECT_EQ(status(TheDevice().DataFolder()).permissions(), std::filesystem::perms::owner_all);
    EXPECT_TRUE(TheDevice().CreateDataFolder()) << "an existing folder is fine";
    ScopedEnvVar unusable("SKILLET_DATA", "/proc/skillet-legend");
    EXPECT_FALSE(TheDevice().CreateDataFolder());
}

TEST(Device, FollowsDesktopConventionsForTheDataFolder) {
    // An empty SKILLET_DATA has to count as unset, or the other variables would not be consulted.
    ScopedEnvVar noOverride("SKILLET_DATA", ""), home("HOME", "/home/ann");
    auto dataFolderWith = [](const char* variable, const char* value) {
        ScopedEnvVar changed(variable, value);
        return TheDevice().DataFolder();
    };
    EXPECT_EQ(dataFolderWith("XDG_DATA_HOME", "/data"), "/data/skillet-legend");
    // A relative XDG_DATA_HOME is ignored, and the folder under HOME is used instead.
    EXPECT_EQ(dataFolderWith("XDG_DATA_HOME", "relative"), "/home/ann/.local/share/skillet-legend");
    EXPECT_TRUE(dataFolderWith("HOME", "").is_absolute())
        << "the data folder should not depend on the current directory";
}

TEST(Device, KnowsTheSystemLanguage) {
    // These two variables take precedence over LANG, so a value from the tester's own system would
    // hide the cases below.
    ScopedEnvVar noOverride("LC_ALL", ""), noPreferences("LANGUAGE", "");
    for (auto [locale, expected] :
         {std::pair("de_AT.UTF-8", "de"), std::pair("C.UTF-8", "en"), std::pair("", "en")}) {
        ScopedEnvVar language("LANG", locale);
        EXPECT_EQ(TheDevice().SystemLanguage(), expected) << locale;
    }
}

TEST(Device, OpensOnlySafeLinks) {
    std::string opened;
    TheDevice().fakeBrowser = [&](const std::string& address) { opened += address + " "; };
    auto previousFolder = std::exchange(Http().webFolder, "/srv/host");  // the only folder that file links may open
    // The second https://a/ is the second click of a double click.
    for (const char* address :
         {"https://a/", "https://a/", "mailto:b@c?subject=d", "file:///srv/host/privacy.html",
          "file:///etc/passwd", "/usr/bin/xcalc", "--version", "javascript:x"})
        TheDevice().OpenLink(address);
    // Three of the eight addresses get through, each followed by the space that the recorder adds.
    EXPECT_EQ(opened, "https://a/ mailto:b@c?subject=d file:///srv/host/privacy.html ");
    // The recorder refers to a local variable and must not outlive it.
    TheDevice().fakeBrowser = nullptr;
    Http().webFolder = previousFolder;
}

TEST(Device, ReportsWhetherALinkWasOpened) {
    TempFolder folder;
    // With only this empty folder in PATH, an installed xdg-open can't be found. That is also why
    // the script below calls sleep by its full path.
    ScopedEnvVar path("PATH", folder.path.string());
    TheDevice().fakeBrowser = nullptr;
    EXPECT_FALSE(TheDevice().OpenLink("https://a/"))
        << "opening a link should fail if xdg-open isn't installed";
    const auto opener = folder / "xdg-open";
    // An opener that is still running after a moment counts as successful: it may be the browser itself.
    for (auto [script, succeeds] : {std::pair("exit 0", true), {"exit 3", false}, {"exec /bin/sleep 1", true}}) {
        WriteFileAtomically(opener, std::string("#!/bin/sh\n") + script + "\n");
        // The script needs the permission to execute, or it couldn't be started at all.
        std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
        // Each link is a new one, because the same link again would count as a double click.
        EXPECT_EQ(TheDevice().OpenLink(std::string("https://a/") + script), succeeds) << script;
    }
}

TEST(Settings, ALaterFileOverridesOnlyWhatItMentions) {
    TempFolder folder;
    WriteFileAtomically(
        folder / "shipped.json",
        R"({"testerTools": true, "windowWidth": 1600, "windowHeight": 900, "supportAddress": "a@b"})");
    // Only the width is taken from this file. The misspelled key matches no setting, so the
    // address stays a@b.
    WriteFileAtomically(folder / "player.json",
                        R"({"windowWidth": 800, "supportAdress": "typo", "windowHeight": "tall"})");
    WriteFileAtomically(folder / "broken.json", "{");
    Settings settings;
    // The order matters, as later files win. The broken and the missing file come last to show
    // that they don't undo earlier values.
    for (const char* name : {"shipped.json", "player.json", "broken.json", "missing.json"})
        settings.Read(folder / name);
    EXPECT_TRUE(settings.testerTools);
    EXPECT_EQ(settings.windowWidth, 800);
    EXPECT_EQ(settings.windowHeight, 900);  // unchanged, because "tall" isn't a number
    EXPECT_EQ(settings.supportAddress, "a@b");
}
}
