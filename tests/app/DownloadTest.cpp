// Downloads and installs packs while the web host, the connection, the disk or the program fails.
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstddef>
#include <filesystem>
#include <functional>
#include <iterator>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <system_error>
#include <utility>
#include <vector>

#include "app/DownloadHandle.h"
#include "app/Packs.h"
#include "app/VersionFile.h"
#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Settings.h"
#include "platform/net/Digest.h"
#include "platform/net/Unzip.h"
#include "platform/storage/KeyValueStore.h"
#include "state/GameSetting.h"
#include "support/Playthrough.h"
#include "support/ScopedEnvVar.h"
#include "support/TempFolder.h"
#include "support/WebServer.h"

namespace fs = std::filesystem;

namespace {
// The same pack goes by several spellings here: "resort9" in calls and in the archive's name,
// "BundleResort9" in storage, "Resort9" in GameSetting.versionBundle and "bundleresort9" in the
// list of versions.
constexpr const char* PackName = "resort9";
constexpr const char* VersionKey = "BundleResort9";  // stored key of the installed version

std::string Ok(const std::string& body) { return WebServer::Response("200 OK", body); }

// Runs a web host inside the test and points the game's web address at it. Tests change what the
// host serves by assigning to archive, versionsResponse or archiveResponse, then start a download
// and wait for its end. The order of the members matters: realAddress is read before the
// constructor's body replaces the address, and host is destroyed before the functions and strings
// that its responses use.
class Download : public testing::Test {
  protected:
    Download() {
        Packs::UseDownloaded();  // an earlier test may have used those of the content build
        TheSettings().webAddress = host.address;
    }
    // The settings, the download folder and versionBundle outlive the fixture, so they are reset
    // here for the next test.
    ~Download() override {
        TheSettings().webAddress = realAddress;
        fs::remove_all(TheDevice().DownloadFolder());
        GameSetting.versionBundle.clear();
    }
    // Stores the request before it calls a response function, because archiveResponse may look at
    // lastRequest. The archive goes by its name in the request, not its contents: a test can put
    // the bytes of resort8.zip into archive and they still arrive as resort9.
    std::string Respond(const std::string& request) {
        lastRequest = request;
        // This file lists the current version of each pack.
        if (request.find("SL_DBJson101") != std::string::npos) return versionsResponse();
        return request.find("resort9.zip") != std::string::npos
                   ? archiveResponse()
                   : WebServer::Response("404 Not Found", "none");
    }
    // A pack's version is the hash of its archive. It is computed for each response, so a test
    // that changes archive also publishes a new version, while a test that sends other bytes from
    // archiveResponse creates a mismatch.
    std::string CurrentVersions() const { return Ok(R"({"bundleresort9": ")" + Sha256(archive) + R"("})"); }
    bool WaitUntilDone() {
        return play.AwaitWeb([&] { return !download->IsRunning(); });
    }
    // With the error code, a missing folder gives an empty list instead of an exception.
    static std::vector<fs::path> RemainingFiles() {  // all files in the download folder
        std::vector<fs::path> files;
        std::error_code ignored;  // the folder may not exist
        for (auto& entry : fs::recursive_directory_iterator(TheDevice().DownloadFolder(), ignored))
            if (entry.is_regular_file()) files.push_back(entry.path());
        return files;
    }

    std::string lastRequest;
    std::string archive = *ReadFile(TheDevice().AssetFolder().parent_path() /
                                    "webhost/gr/skilletlegend/Android/bundle/resort9.zip");
    // Both read archive when a request arrives, not when they are created, so later changes to it
    // take effect.
    std::function<std::string()> versionsResponse = [this] { return CurrentVersions(); },
                                 archiveResponse = [this] { return Ok(archive); };
    Playthrough play{{}};  // opens no scene
    WebServer host{[this](const std::string& request) { return Respond(request); }};
    std::string realAddress = TheSettings().webAddress;
    Ref<DownloadHandle> download = DownloadHandle::Instance();
};
}  // namespace

// Each case breaks one download, checks that nothing was installed, then repairs the host and
// retries with Reload(), which needs no new Enqueue().
TEST_F(Download, FailedDownloadsInstallNothingAndCanBeRetried) {
    // In a hotel, every request may get the login page of the network as its response.
    const std::string loginPage = Ok("<html>Room number?</html>");
    std::string damagedArchive = archive;
    // Flipping one bit keeps the length, so only a check of the contents can notice the damage.
    damagedArchive[damagedArchive.size() / 2] ^= 1;
    const std::string fullResponse = Ok(archive);
    struct Case {
        const char* name;
        std::function<std::string()> versionsResponse, archiveResponse;
        const char* loggedReason;
        bool isResumable = false;  // what has arrived is kept
    };
    // The reason shows how far a download got. A login page for the pack alone passes the list of
    // versions and fails as "Damaged", but a login page for everything already fails at the list,
    // as "Connect Error", although both have status 200. Half a response leaves a part that can be
    // continued, whereas a host that hangs up at once leaves nothing.
    for (const Case& testCase : std::vector<Case>{
             {"no such pack", versionsResponse, [] { return WebServer::Response("404 Not Found", "none"); },
              "Connect Error, HTTP 404"},
             {"a login page for the pack", versionsResponse, [=] { return loginPage; }, "Damaged, HTTP 200"},
             {"a login page for everything", [=] { return loginPage; }, [=] { return loginPage; },
              "Connect Error, HTTP 200"},
             {"no versions", [] { return Ok("{}"); }, archiveResponse, "Connect Error, HTTP 200"},
             {"one bit flipped", versionsResponse, [=] { return Ok(damagedArchive); }, "Damaged, HTTP 200"},
             {"cut short", versionsResponse, [=] { return fullResponse.substr(0, fullResponse.size() / 2); },
              "Connect Error, HTTP 0, ", /*isResumable=*/true},
             {"hangs up", versionsResponse, [] { return ""; }, "Connect Error, HTTP 0, "}}) {
        // These are copies, so the working functions survive the assignments below and can be put
        // back before the retry.
        auto [goodVersions, goodArchive] = std::pair(versionsResponse, archiveResponse);
        versionsResponse = testCase.versionsResponse;
        archiveResponse = testCase.archiveResponse;
        testing::internal::CaptureStderr();
        download->Enqueue({PackName}, "test");
        const bool isDone = WaitUntilDone();
        // Capturing ends before the first ASSERT, which would leave the test and keep the error
        // output captured.
        const std::string log = testing::internal::GetCapturedStderr();
        ASSERT_TRUE(isDone) << testCase.name;
        EXPECT_NE(log.find(testCase.loggedReason), log.npos) << log;
        EXPECT_EQ(download->FailureTextKey(), "DownloadFailed") << testCase.name;
        EXPECT_FALSE(Storage().HasKey(VersionKey)) << testCase.name;
        // The flag counts as 0 or 1 here: one file is kept if the download can be resumed,
        // otherwise none.
        EXPECT_EQ(RemainingFiles().size(), testCase.isResumable) << testCase.name;

        versionsResponse = goodVersions;
        archiveResponse = goodArchive;
        download->Reload();
        ASSERT_TRUE(WaitUntilDone()) << testCase.name;
        EXPECT_EQ(download->FailureTextKey(), "") << testCase.name;
        EXPECT_TRUE(Packs::IsInstalled(PackName) && Packs::IsCurrent(PackName)) << testCase.name;
        // Both the stored version and the files have to go, or the next case would start with an
        // installed pack.
        Storage().DeleteKey(VersionKey);
        fs::remove_all(TheDevice().DownloadFolder());
    }
}

// Each case first breaks a download halfway, then retries until the pack is installed. A retry may
// ask the host for the missing bytes only, but the result has to match the current version
// whatever the host answers.
TEST_F(Download, BrokenDownloadsContinueUnlessTheFileHasChanged) {
    const size_t half = archive.size() / 2;
    const std::string oldArchive = archive,
                      newArchive = *ReadFile(TheDevice().AssetFolder().parent_path() /
                                             "webhost/gr/skilletlegend/Android/bundle/resort8.zip");
    auto sendRest = [&] { return WebServer::Response("206 Partial Content", archive.substr(half)); };
    // The part keeps its length, so the retry still asks for the same range. The damage shows only
    // once the rest has been added and the whole is checked.
    auto damagePart = [] {
        const fs::path part = RemainingFiles().front();
        const size_t size = fs::file_size(part);
        fs::resize_file(part, size - 1);
        fs::resize_file(part, size);  // the last byte is now 0
    };
    struct Case {
        const char* name;
        std::function<void()> beforeRetry;
        std::function<std::string()> respondToRange;
        int failures;  // before a retry succeeds
    };
    // A host that ignores the range sends the file from its start, so those bytes must replace the
    // part and not follow it. After a refusal or a damaged part, the first retry fails, and the
    // next has to ask for the whole file, since the same range would fail again. With a newer
    // version, the old part must not be continued: half of each archive would not match the new
    // hash.
    for (const Case& testCase : std::vector<Case>{
             {"the host sends the rest", [] {}, sendRest, 0},
             {"the host always sends the whole file", [] {}, [&] { return Ok(archive); }, 0},
             {"the host refuses", [] {}, [] { return WebServer::Response("416 Range Not Satisfiable", "no"); }, 1},
             {"the part is damaged", damagePart, sendRest, 1},
             {"there is a newer version", [&] { archive = newArchive; }, sendRest, 0}}) {
        archive = oldArchive;
        std::string brokenResponse = Ok(archive);
        // Cuts the response so that its headers and exactly the first half of the archive remain.
        // For an archive of 1001 bytes, half is 500 and 501 bytes are dropped from the end,
        // whatever the length of the headers.
        brokenResponse.resize(brokenResponse.size() - (archive.size() - half));
        archiveResponse = [=] { return brokenResponse; };
        download->Enqueue({PackName}, "test");
        ASSERT_TRUE(WaitUntilDone()) << testCase.name;
        ASSERT_EQ(fs::file_size(RemainingFiles().at(0)), half) << testCase.name;

        testCase.beforeRetry();
        archiveResponse = [&] {
            // The "\r" right after the dash means that the range has no end: "bytes=500-" asks for
            // everything from byte 500 on. Any other request gets the whole archive.
            const bool asksForRest =
                lastRequest.find("Range: bytes=" + std::to_string(half) + "-\r") != std::string::npos;
            return asksForRest ? testCase.respondToRange() : Ok(archive);
        };
        // Runs once more than the number of failures. With one failure, the pack is still missing
        // before the second pass, and that pass installs it.
        for (int retry = 0; retry <= testCase.failures; ++retry) {
            EXPECT_FALSE(Packs::IsInstalled(PackName)) << testCase.name;
            download->Reload();
            ASSERT_TRUE(WaitUntilDone()) << testCase.name;
        }
        EXPECT_EQ(Storage().GetString(VersionKey), Sha256(archive)) << testCase.name;
        for (auto& file : RemainingFiles()) EXPECT_NE(file.extension(), ".part") << testCase.name;
        Storage().DeleteKey(VersionKey);
        fs::remove_all(TheDevice().DownloadFolder());
    }
}

TEST_F(Download, OnlyTheLatestBrokenDownloadStays) {
    download->Enqueue({PackName}, "test");
    ASSERT_TRUE(WaitUntilDone());
    const size_t installedFiles = RemainingFiles().size();
    // The installed pack no longer has the expected version, so it is due for another download.
    GameSetting.versionBundle["Resort9"] = "a newer version";
    for (int attempt = 0; attempt < 2; ++attempt) {
        // Each attempt publishes a different version, so the part left by the first attempt is
        // useless to the second and has to make way for its part. The installed pack must stay
        // usable meanwhile.
        archive += "changed again";
        archiveResponse = [this] { return Ok(archive).substr(0, archive.size() / 2); };
        download->Enqueue({PackName}, "test");
        ASSERT_TRUE(WaitUntilDone());
        EXPECT_EQ(RemainingFiles().size(), installedFiles + 1);
        EXPECT_TRUE(Packs::IsInstalled(PackName));
    }
}

TEST_F(Download, AFullDiskIsReportedAsTheCause) {
    // By default this signal ends the process. When it is ignored, a write beyond the limit
    // returns an error instead.
    signal(SIGXFSZ, SIG_IGN);  // a limited file size makes writes fail like a full disk
    rlimit unlimited{}, limited{};
    getrlimit(RLIMIT_FSIZE, &unlimited);
    // Only the soft limit is lowered, to 100,000 bytes. The hard limit stays as it was, so the
    // process may raise the soft one again.
    limited = {100'000, unlimited.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limited);
    download->Enqueue({PackName}, "test");
    // This is no ASSERT, because leaving the test here would keep the limit for all later tests.
    EXPECT_TRUE(WaitUntilDone());
    setrlimit(RLIMIT_FSIZE, &unlimited);
    EXPECT_EQ(download->FailureTextKey(), "DownloadNoRoom");
    EXPECT_TRUE(RemainingFiles().empty());
    download->Reload();  // there is room again
    EXPECT_TRUE(WaitUntilDone() && Packs::IsInstalled(PackName));
}

TEST_F(Download, OldPacksWorkOfflineUntilTheyAreReplaced) {
    download->Enqueue({PackName}, "test");
    ASSERT_TRUE(WaitUntilDone());
    const auto oldFiles = RemainingFiles();
    EXPECT_GT(oldFiles.size(), 1);

    // The contents of another pack serve as a newer version.
    archive = *ReadFile(TheDevice().AssetFolder().parent_path() /
                        "webhost/gr/skilletlegend/Android/bundle/resort8.zip");
    // Cuts off the headers, as the parser below takes only the JSON body. The new version thus
    // becomes known without a download.
    const std::string response = CurrentVersions(), body = response.substr(response.find('{'));
    VersionFile::SetPackVersions(VersionFile::Parse({.status = 200, .error = "", .body = body}));
    EXPECT_TRUE(Packs::IsInstalled(PackName));
    EXPECT_FALSE(Packs::IsCurrent(PackName));
    Http().offline = true;
    EXPECT_TRUE(Packs::IsCurrent(PackName)) << "an old pack should count as current without a connection";
    Http().offline = false;

    download->Enqueue({PackName}, "test");
    ASSERT_TRUE(WaitUntilDone());
    EXPECT_TRUE(Packs::IsCurrent(PackName));
    // Replacing a pack also removes the files of its old version.
    for (auto& file : oldFiles) EXPECT_FALSE(fs::exists(file)) << file;

    fs::remove_all(TheDevice().DownloadFolder());  // a stored version doesn't count without its files
    EXPECT_FALSE(Packs::IsInstalled(PackName) || Packs::Mount(PackName));
}

// The cache answers a repeated request for an archive with the first response it kept. The second
// download can only succeed if its first line, which holds the address, differs from that of the
// first. Otherwise the bytes of resort8.zip would arrive and not match the new hash.
TEST_F(Download, NewerPacksArriveThroughACacheThatKeepsOldOnes) {
    std::map<std::string, std::string> keptArchives;  // by the first line of the request
    WebServer cache([&](const std::string& request) {
        if (request.find(".zip") == std::string::npos) return Respond(request);
        // Respond() runs even if an archive is already kept, but try_emplace then discards its
        // result and returns the old one.
        return keptArchives.try_emplace(request.substr(0, request.find('\r')), Respond(request)).first->second;
    });
    TheSettings().webAddress = cache.address;
    for (const char* zip : {"resort8.zip", "resort9.zip"}) {
        archive =
            *ReadFile(TheDevice().AssetFolder().parent_path() / "webhost/gr/skilletlegend/Android/bundle" / zip);
        Storage().DeleteKey(VersionKey);
        download->Enqueue({PackName}, "test");
        ASSERT_TRUE(WaitUntilDone());
        EXPECT_EQ(Storage().GetString(VersionKey), Sha256(archive)) << zip;
    }
}

TEST_F(Download, DownloadsEndWhenTheConnectionIsLost) {
    // The response function holds its own reference to the flag, so the flag still exists if the
    // host reads it after the test's body has ended.
    auto isTestOver = std::make_shared<std::atomic<bool>>(false);
    archiveResponse = [isTestOver] {
        while (!*isTestOver) usleep(1000);
        return "";
    };
    // The host holds back its response, so the download can't end by itself. The checks below are
    // EXPECTs, because the host would wait forever if the test returned before setting the flag.
    download->Enqueue({PackName}, "test");
    play.Advance(1s);
    EXPECT_TRUE(download->IsRunning());
    Http().offline = true;
    EXPECT_TRUE(play.AdvanceUntil([&] { return !download->IsRunning(); }, 3s));
    EXPECT_EQ(download->FailureTextKey(), "DownloadFailed");
    Http().offline = false;
    *isTestOver = true;
}

// Developers open scenes directly with the packs of the content build, which an installed game lacks.
TEST_F(Download, WithoutAContentBuildOnlyDownloadedPacksCount) {
    download->Enqueue({PackName}, "test");
    ASSERT_TRUE(WaitUntilDone());
    ScopedEnvVar assetFolder{"SKILLET_ASSETS", "/installed/assets"};  // there are no packs beside it
    // The pack downloaded above still counts after the switch, but resort8, which was not
    // downloaded, doesn't. The fixture's constructor switches back for the next test.
    Packs::UseBuildOutput();
    EXPECT_TRUE(Packs::IsInstalled(PackName));
    EXPECT_FALSE(Packs::IsInstalled("resort8"));
}

// The game flushes the stored version to disk, but not the pack's files: a power cut can leave them empty.
TEST_F(Download, PacksWithEmptyFilesAreDownloadedAgain) {
    // Install() isn't told the version, so the expected one is set beforehand.
    GameSetting.versionBundle["Resort9"] = Sha256(archive);
    ASSERT_TRUE(WriteFileAtomically(TheDevice().DownloadFolder() / "arrived.zip", archive));
    ASSERT_EQ(Packs::Install(PackName, TheDevice().DownloadFolder() / "arrived.zip"),
              Packs::InstallResult::Installed);
    // The stored version remains, so only a look at the files can show that the pack is unusable.
    for (auto& file : RemainingFiles()) fs::resize_file(file, 0);
    EXPECT_FALSE(Packs::IsInstalled(PackName));
    download->Enqueue({PackName}, "test");
    ASSERT_TRUE(WaitUntilDone());
    EXPECT_TRUE(Packs::IsInstalled(PackName));
}

// A child process keeps swapping two versions of a pack and is killed at varying moments. After
// each kill, the parent reads the stored version and checks that the folder of that version is
// complete.
TEST(Packs, AKillLeavesEitherTheOldPackOrTheNewOne) {
    TempFolder folder;
    const fs::path archiveFolder =
        TheDevice().AssetFolder().parent_path() / "webhost/gr/skilletlegend/Android/bundle";
    // Counts folders as well as files. The expected and the actual numbers both come from here, so
    // they can be compared.
    auto countFiles = [](const fs::path& directory) {
        return std::distance(fs::recursive_directory_iterator(directory), fs::recursive_directory_iterator());
    };
    std::map<std::string, fs::path> archives;  // by version, which is the archive's hash
    std::map<std::string, std::ptrdiff_t> fileCounts;
    for (const char* zip : {"resort8.zip", "resort9.zip"}) {
        const std::string version = Sha256OfFile(archiveFolder / zip);
        archives[version] = archiveFolder / zip;
        ASSERT_TRUE(Unzip(archiveFolder / zip, folder / zip));
        fileCounts[version] = countFiles(folder / zip);
    }
    std::set<std::string> versionsSeen;
    // Runs at least 25 rounds, and up to 100 if both versions haven't been seen by then.
    for (int round = 0; round < 25 || (versionsSeen.size() < 2 && round < 100); ++round) {
        pid_t child = fork();
        // The child must not leave this loop, or it would go on to run the parent's checks and the
        // remaining tests.
        while (child == 0) {  // the child process installs the two versions in turn until it is killed
            // On the first pass, opens a storage file that the parent process can read afterwards.
            if (!Storage().HasKey(VersionKey)) Storage().Open(folder / "values");
            for (auto& [version, archive] : archives) {
                // Skips the installed version, and the break ends the pass after one installation.
                // The next pass reads the stored version again and so picks the other archive.
                if (version == Storage().GetString(VersionKey)) continue;
                // A kill may have left half a copy from the round before, so an existing file is
                // overwritten.
                fs::copy_file(archive, folder / "arrived.zip", fs::copy_options::overwrite_existing);
                GameSetting.versionBundle["Resort9"] = version;
                Packs::Install(PackName, folder / "arrived.zip");
                break;
            }
        }
        // Each round kills the child at another moment. On a busy machine, the child may need seconds to install a pack.
        const int extraTime = std::max(0, round - 25) * 40'000;
        // The delay is in microseconds. Round 3 waits 20,000 + 3,000 + 23,757 = 46,757. In round
        // 12, 95,028 wraps around to 5,028, which gives 37,028. From round 26 on, each round adds
        // another 40,000.
        usleep(static_cast<useconds_t>(20'000 + round * 1'000 + round * 7'919 % 90'000 + extraTime));
        kill(child, SIGKILL);
        // Waits until the child is really gone, so that nothing writes to the files while they are
        // checked.
        waitpid(child, nullptr, 0);

        // A new store reads what reached the file. The parent's own Storage() doesn't see what the
        // child stored in its copy of the memory.
        KeyValueStore store;
        store.Open(folder / "values");
        const std::string version = store.GetString(VersionKey);
        if (version.empty()) continue;  // killed before the first pack was installed
        versionsSeen.insert(version);
        // The folder is named after a hash of the version.
        const fs::path unpacked =
            TheDevice().DownloadFolder() / "packs" / PackName / Sha256(version).substr(0, 12);
        ASSERT_TRUE(fs::exists(unpacked)) << "round " << round;
        EXPECT_EQ(countFiles(unpacked), fileCounts[version]) << "round " << round;
    }
    EXPECT_EQ(versionsSeen.size(), 2) << "each version should have survived at least one kill";
    fs::remove_all(TheDevice().DownloadFolder());
}
