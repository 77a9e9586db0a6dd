// Downloads packs and tables from a web host that can misbehave in any way.
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>
#include <fstream>

#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "app/SkeletonIRVExample.h"
#include "app/VersionFile.h"
#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/draw/Picture.h"
#include "platform/net/Digest.h"
#include "platform/net/Unzip.h"
#include "platform/store/KeyValueStore.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "support/TempFolder.h"
#include "support/WebServer.h"

namespace fs = std::filesystem;

namespace {
constexpr const char *Name = "resort9", *Key = "BundleResort9";

std::string Ok(const std::string& body) { return WebServer::Answer("200 OK", body); }

class Download : public testing::Test {
  protected:
    Download() {
        Packs::UseDownloaded();
        TheSettings().webAddress = host.address;
    }
    ~Download() override {
        TheSettings().webAddress = before;
        fs::remove_all(TheDevice().DownloadFolder());
        GameSetting.versionBundle.clear();
    }
    std::string Answer(const std::string& request) {
        if (request.find("SL_DBJson101") != std::string::npos) return versions();
        return request.find("resort9.zip") != std::string::npos ? archive()
                                                                : WebServer::Answer("404 Not Found", "none");
    }
    std::string Versions() const { return Ok(R"({"bundleresort9": ")" + Sha256(pack) + R"("})"); }
    bool Settles() {
        return play.AwaitWeb([&] { return !download->IsRunning(); });
    }
    static std::vector<fs::path> Left() {  // all files in the download folder
        std::vector<fs::path> files;
        std::error_code none;
        for (auto& entry : fs::recursive_directory_iterator(TheDevice().DownloadFolder(), none))
            if (entry.is_regular_file()) files.push_back(entry.path());
        return files;
    }

    std::string pack = *ReadFile(TheDevice().AssetFolder().parent_path() /
                                 "webhost/gr/skilletlegend/Android/bundle/resort9.zip");
    std::function<std::string()> versions = [this] { return Versions(); },
                                 archive = [this] { return Ok(pack); };
    Playthrough play{{}};
    WebServer host{[this](const std::string& request) { return Answer(request); }};
    std::string before = TheSettings().webAddress;
    Ref<DownloadHandle> download = DownloadHandle::Instance();
};
}  // namespace

TEST_F(Download, WhateverTheHostDoesNothingIsLeftAndTryingAgainHelps) {
    const std::string loginPage = Ok("<html>Room number?</html>");
    std::string flipped = pack;
    flipped[flipped.size() / 2] ^= 1;
    const std::string whole = Ok(pack);
    struct Case {
        const char* what;
        std::function<std::string()> versions, archive;
    };
    for (const Case& one : std::vector<Case>{
             {"no such pack", versions, [] { return WebServer::Answer("404 Not Found", "none"); }},
             {"a login page for the pack", versions, [=] { return loginPage; }},
             {"a login page for everything", [=] { return loginPage; }, [=] { return loginPage; }},
             {"no versions", [] { return Ok("{}"); }, archive},
             {"one bit flipped", versions, [=] { return Ok(flipped); }},
             {"cut short", versions, [=] { return whole.substr(0, whole.size() / 2); }},
             {"hangs up", versions, [] { return ""; }}}) {
        auto [goodVersions, goodArchive] = std::pair(versions, archive);
        versions = one.versions, archive = one.archive;
        download->Fetch({Name}, "test");
        ASSERT_TRUE(Settles()) << one.what;
        EXPECT_EQ(download->Failure(), "DownloadFailed") << one.what;
        EXPECT_FALSE(Store().HasKey(Key)) << one.what;
        EXPECT_TRUE(Left().empty()) << one.what << ": " << Left().front();

        versions = goodVersions, archive = goodArchive;
        download->Reload();
        ASSERT_TRUE(Settles()) << one.what;
        EXPECT_EQ(download->Failure(), "") << one.what;
        EXPECT_TRUE(Packs::IsThere(Name) && Packs::IsCurrent(Name)) << one.what;
        Store().DeleteKey(Key);
        fs::remove_all(TheDevice().DownloadFolder());
    }
}

TEST_F(Download, AFullDiskIsToldAsOne) {
    signal(SIGXFSZ, SIG_IGN);
    rlimit all{}, few{};
    getrlimit(RLIMIT_FSIZE, &all);
    few = {100'000, all.rlim_max};
    setrlimit(RLIMIT_FSIZE, &few);
    download->Fetch({Name}, "test");
    EXPECT_TRUE(Settles());
    setrlimit(RLIMIT_FSIZE, &all);
    EXPECT_EQ(download->Failure(), "DownloadNoRoom");
    EXPECT_TRUE(Left().empty());
    download->Reload();  // there is room again
    EXPECT_TRUE(Settles() && Packs::IsThere(Name));
}

TEST_F(Download, APackPublishedMeanwhileReplacesTheOldOneWhichIsPlayedWithoutAConnection) {
    download->Fetch({Name}, "test");
    ASSERT_TRUE(Settles());
    const auto old = Left();
    EXPECT_GT(old.size(), 1);

    pack = *ReadFile(TheDevice().AssetFolder().parent_path() /
                     "webhost/gr/skilletlegend/Android/bundle/resort8.zip");
    VersionFile::TakePacks(VersionFile::Read({200, "", Versions().substr(Versions().find('{'))}));
    EXPECT_TRUE(Packs::IsThere(Name));
    EXPECT_FALSE(Packs::IsCurrent(Name));
    Http().offline = true;
    EXPECT_TRUE(Packs::IsCurrent(Name));
    Http().offline = false;

    download->Fetch({Name}, "test");
    ASSERT_TRUE(Settles());
    EXPECT_TRUE(Packs::IsCurrent(Name));
    for (auto& file : old) EXPECT_FALSE(fs::exists(file)) << file;

    fs::remove_all(TheDevice().DownloadFolder());  // somebody deleted the files; the stored key alone must not open anything
    EXPECT_FALSE(Packs::IsThere(Name) || Packs::Open(Name));
}

TEST_F(Download, EndsAtOnceWhenTheConnectionIsGone) {
    auto isOver = std::make_shared<std::atomic<bool>>(false);
    archive = [isOver] {
        while (!*isOver) usleep(1000);
        return "";
    };
    download->Fetch({Name}, "test");
    SkeletonIRVExample::Instance();  // watches the connection
    play.Advance(1s);
    EXPECT_TRUE(download->IsRunning());
    Http().offline = true;
    EXPECT_TRUE(play.AdvanceUntil([&] { return !download->IsRunning(); }, 3s));
    EXPECT_EQ(download->Failure(), "DownloadFailed");
    Http().offline = false;
    *isOver = true;
}

// The stored key is flushed to disk, the files of the pack are not: a power cut can leave them empty.
TEST_F(Download, APackWhoseFilesWereLostIsFetchedAnew) {
    GameSetting.versionBundle["Resort9"] = Sha256(pack);
    ASSERT_TRUE(ReplaceFile(TheDevice().DownloadFolder() / "arrived.zip", pack));
    ASSERT_EQ(Packs::Accept(Name, TheDevice().DownloadFolder() / "arrived.zip"), Packs::Taken::Yes);
    for (auto& file : Left()) fs::resize_file(file, 0);
    EXPECT_FALSE(Packs::IsThere(Name));
    download->Fetch({Name}, "test");
    ASSERT_TRUE(Settles());
    EXPECT_TRUE(Packs::IsThere(Name));
}

TEST(Packs, AKillAtAnyMomentLeavesTheOldOneOrTheNewOne) {
    TempFolder folder;
    const fs::path host = TheDevice().AssetFolder().parent_path() / "webhost/gr/skilletlegend/Android/bundle";
    auto filesIn = [](const fs::path& where) {
        return std::distance(fs::recursive_directory_iterator(where), fs::recursive_directory_iterator());
    };
    std::map<std::string, fs::path> archives;  // by version
    std::map<std::string, std::ptrdiff_t> files;
    for (const char* one : {"resort8.zip", "resort9.zip"}) {
        const std::string version = Sha256OfFile(host / one);
        archives[version] = host / one;
        ASSERT_TRUE(Unzip(host / one, folder / one));
        files[version] = filesIn(folder / one);
    }
    std::set<std::string> seen;
    for (int round = 0; round < 25 || (seen.size() < 2 && round < 200); ++round) {
        pid_t child = fork();
        while (child == 0) {
            if (!Store().HasKey(Key)) Store().Open(folder / "values");
            for (auto& [version, archive] : archives) {
                if (version == Store().GetString(Key)) continue;
                fs::copy_file(archive, folder / "arrived.zip", fs::copy_options::overwrite_existing);
                GameSetting.versionBundle["Resort9"] = version;
                Packs::Accept(Name, folder / "arrived.zip");
                break;
            }
        }
        usleep(static_cast<useconds_t>(20'000 + round * 1'000 + round * 7'919 % 90'000));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        KeyValueStore store;
        store.Open(folder / "values");
        const std::string version = store.GetString(Key);
        if (version.empty()) continue;  // killed before the first pack was installed
        seen.insert(version);
        const fs::path its = TheDevice().DownloadFolder() / "packs" / Name / Sha256(version).substr(0, 12);
        ASSERT_TRUE(fs::exists(its)) << "round " << round;
        EXPECT_EQ(filesIn(its), files[version]) << "round " << round;
    }
    EXPECT_EQ(seen.size(), 2) << "the packs never changed";
    fs::remove_all(TheDevice().DownloadFolder());
}
