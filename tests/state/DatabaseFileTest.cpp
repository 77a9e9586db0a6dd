// Tests which configuration database the game reads: the downloaded one if it is usable, otherwise the shipped one.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <string>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "state/ConnectDB.h"
#include "state/GameConstan.h"
#include "state/GameSetting.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"

namespace {
// Gives each test its own package and data folders, and starts it with empty storage and fresh
// global state. The members are initialized in the order of their declaration, so the folder must
// come first: the paths below are built from it.
class DatabaseFile : public testing::Test {
  protected:
    DatabaseFile() {
        Reset();
        // Must follow Reset, which would put the default file name back.
        GameConstan.dataLocal = shippedFile.string();
        WriteFileAtomically(shippedFile, shippedContent);
    }
    // This runs before the members are destroyed, so the global state is reset while the temporary
    // folder and the variable still exist.
    ~DatabaseFile() override { Reset(); }
    static void Reset() {
        GameSetting = {};
        GameConstan = {};
        ConnectDB = {};
        Storage().DeleteAll();
    }

    // Stores a file as if the game had downloaded it. "VersionDB" usually holds the file's checksum. Here it is too
    // short for one, so the game doesn't check the file.
    std::filesystem::path StoreDownload(std::string_view content) {
        std::filesystem::path file = folder / "data/downloaded.db";
        WriteFileAtomically(file, content);
        // The keys end in the version of the app, so a download is registered for this version
        // only.
        Storage().SetString("VersionDB" + TheDevice().AppVersion(), "1");
        for (const char* key : {"PATH_DATABASE", "dataName"})
            Storage().SetString(key + TheDevice().AppVersion(), file.string());
        return file;
    }

    TempFolder folder;
    ScopedEnvVar dataFolder{"SKILLET_DATA", folder / "data"};
    std::filesystem::path shippedFile = folder / "package/shipped.db";
    // Takes the name from a new GameConstanState, because this runs before the constructor's
    // Reset, when the global one may still hold another name.
    std::string shippedContent = *ReadFile(TheDevice().AssetFolder() / GameConstanState().dataLocal);
};

TEST_F(DatabaseFile, DownloadsTakePrecedence) {
    std::filesystem::path file = StoreDownload(shippedContent);
    EXPECT_TRUE(ConnectDB.Connect());
    EXPECT_EQ(ConnectDB.path, file);
    EXPECT_TRUE(GameSetting.isCheckConnected);
    EXPECT_NE(GameConstan.IAP_HELPER_PACK, "") << "the tables should have been read";
    // The download is still registered and usable here, so only the argument can make the
    // difference.
    EXPECT_TRUE(ConnectDB.Connect(/*useDownload=*/false));
    EXPECT_NE(ConnectDB.path, file)
        << "a level opened directly should show the latest changes to the shipped tables";
}

TEST_F(DatabaseFile, UnusableDownloadsAreForgotten) {
    constexpr size_t MaxIgnoredBytes = 102400;  // the game ignores downloads up to this size
    std::string broken = shippedContent, missing;
    // Overwrites the middle but keeps the size and the beginning, so the damage can't be noticed
    // from these. The shipped file must have at least 300000 bytes.
    std::fill(broken.begin() + 200000, broken.begin() + 300000, 'x');
    // In order: a database damaged inside, a large file that is no database, one cut to exactly
    // the ignored size, and no file at all. The empty string marks the last case, whose file is
    // written and then removed.
    for (const std::string& content :
         {broken, std::string(600000, 'x'), shippedContent.substr(0, MaxIgnoredBytes), missing}) {
        std::filesystem::path file = StoreDownload(content);
        if (content == missing) std::filesystem::remove(file);
        EXPECT_TRUE(ConnectDB.Connect());
        EXPECT_NE(ConnectDB.path, file);
        // Storage was empty before StoreDownload added its three keys, so all three must be gone.
        // The next round stores them anew.
        EXPECT_TRUE(Storage().Keys().empty())
            << "the download should be forgotten, so that the next start repeats it";
    }
}

TEST_F(DatabaseFile, DownloadsAreUsedOnlyIfTheChecksumMatches) {
    for (size_t tenth = 0; tenth < 10; ++tenth) {
        const bool isIntact = tenth == 0;
        std::string content = shippedContent;
        // Flips the lowest bit of one byte, so the size stays the same. If the file had 500000
        // bytes, number 3 would change byte 150000, and number 9 byte 450000.
        if (!isIntact) content[content.size() * tenth / 10] ^= 1;
        std::filesystem::path file = StoreDownload(content);
        // Must follow StoreDownload, which stores a value too short to be checked. The checksum is
        // that of the intact content in every round.
        Storage().SetString("VersionDB" + TheDevice().AppVersion(), Sha256(shippedContent));
        EXPECT_TRUE(ConnectDB.Connect());
        EXPECT_EQ(ConnectDB.path == file, isIntact)
            << "only the intact file, number 0, should be used; this is number " << tenth;
    }
}

// The game reads the shipped file from a copy in its data folder.
TEST_F(DatabaseFile, TheCopyFollowsTheShippedFile) {
    ASSERT_TRUE(ConnectDB.Connect());
    std::filesystem::path copy = ConnectDB.path;
    EXPECT_EQ(copy.parent_path(), TheDevice().DataFolder());
    // The shipped file is unchanged here, so the game must notice the damage in the copy itself.
    WriteFileAtomically(copy, "damaged");
    EXPECT_TRUE(ConnectDB.Connect());
    EXPECT_EQ(*ReadFile(copy), shippedContent);
    // Zeros after the end make a different file without touching the bytes of the tables. The copy
    // must take over these bytes, too.
    std::string newer = shippedContent + std::string(4096, '\0');
    WriteFileAtomically(shippedFile, newer);
    EXPECT_TRUE(ConnectDB.Connect());
    EXPECT_EQ(*ReadFile(copy), newer);
}

TEST_F(DatabaseFile, ConnectingCanBeRetriedAfterAFailure) {
    // No download is stored, so there is nothing left to fall back on.
    WriteFileAtomically(shippedFile, "damaged");
    EXPECT_FALSE(ConnectDB.Connect());
    EXPECT_FALSE(GameSetting.isCheckConnected);
    EXPECT_EQ(TakeLoggedErrors().size(), 1);
    WriteFileAtomically(shippedFile, shippedContent);
    // There is no Reset in between, so nothing that the failed attempt leaves behind may prevent
    // this one.
    EXPECT_TRUE(ConnectDB.Connect());
}
}  // namespace
