#include <dlfcn.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>
#include <limits>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/base/Files.h"
#include "platform/net/Digest.h"
#include "platform/storage/KeyValueStore.h"
#include "platform/storage/StoredValues.h"
#include "support/TempFolder.h"
#include "support/WaitUntil.h"

static std::function<void()> onFolderSync;  // if set, syncing a folder calls this and then fails

// The game calls this in place of the system's function.
extern "C" int fsync(int descriptor) {
    struct stat info {};
    if (onFolderSync && fstat(descriptor, &info) == 0 && S_ISDIR(info.st_mode)) {
        onFolderSync();
        errno = EINVAL;
        return -1;
    }
    static auto original = reinterpret_cast<decltype(&fsync)>(dlsym(RTLD_NEXT, "fsync"));
    return original(descriptor);
}

namespace {
TEST(KeyValueStore, RejectsFilesWithoutTheFinalLineBreak) {
    for (const std::string lines : {"a\tint\t1", "a\tint\t1\nb\tint\t2"}) {
        const std::string label = "checksum ";
        std::string header = FormatValues({});
        header.resize(header.find(label) + label.size());  // removes the checksum, which follows the label
        EXPECT_FALSE(ParseValues(header + Sha256(lines) + "\n" + lines));
        EXPECT_TRUE(ParseValues(header + Sha256(lines + "\n") + "\n" + lines + "\n"));
    }
}

TEST(KeyValueStore, KeepsEveryKindOfValueAcrossRestarts) {
    TempFolder folder;
    const std::string special = "tab\t, line\n, back\\slash\\n, Größe, zero" + std::string(1, '\0');
    {
        KeyValueStore store;
        store.Open(folder / "new/values");
        store.SetInt("least", std::numeric_limits<int>::min());
        store.SetFloat("third", 1 / 3.0f);
        store.SetString(special, special);
        store.SetString("empty", "");
        store.SetInt("gone", 1);
        store.DeleteKey("gone");
    }
    KeyValueStore store;
    store.Open(folder / "new/values");
    EXPECT_EQ(store.GetInt("least"), std::numeric_limits<int>::min());
    EXPECT_EQ(store.GetFloat("third"), 1 / 3.0f);
    EXPECT_EQ(store.GetString(special), special);
    EXPECT_EQ(store.GetString("empty", "other"), "");
    EXPECT_EQ(store.Keys(), (std::vector<std::string>{"empty", "least", special, "third"}));
    EXPECT_FALSE(store.HasKey("gone"));
    store.DeleteKey("least");           // the only change since the file was read
    store.Open(folder / "new/values");  // writes it first
    EXPECT_FALSE(store.HasKey("least"));
}

// The file may belong to another user, or the disk may be failing. Starting without it would overwrite the
// player's progress.
TEST(KeyValueStore, ThrowsIfTheFileCannotBeRead) {
    TempFolder folder;
    std::filesystem::create_directory(folder / "values");  // can't be read as a file
    KeyValueStore store;
    EXPECT_THROW(store.Open(folder / "values"), std::runtime_error);
    EXPECT_FALSE(std::filesystem::exists(folder / "values.damaged"));
}

// The saved game holds the ids that give access to its copy on the game server.
TEST(KeyValueStore, OtherUsersCannotReadTheFiles) {
    TempFolder folder;
    const mode_t usualMask = umask(0);  // otherwise, it could hide that the files ask for too many permissions
    KeyValueStore store;
    store.Open(folder / "values");
    for (int coins : {100, 200}) {  // the second time, the first version is kept as values.previous
        store.SetInt("coins", coins);
        store.Flush();
    }
    umask(usualMask);
    for (const char* file : {"values", "values.previous"})
        EXPECT_EQ(status(folder / file).permissions(),
                  std::filesystem::perms::owner_read | std::filesystem::perms::owner_write)
            << file;
}

TEST(KeyValueStore, ConvertsIntegersAndFloatsButNotText) {
    KeyValueStore store;
    store.SetFloat("whole", 3);
    store.SetFloat("fraction", -3.7f);
    store.SetFloat("huge", 1e20f);
    store.SetInt("int", 5);
    store.SetString("text", "7");
    EXPECT_EQ(store.GetInt("whole"), 3);
    EXPECT_EQ(store.GetInt("fraction"), -3);
    EXPECT_EQ(store.GetInt("huge"), std::numeric_limits<int>::max());
    EXPECT_EQ(store.GetFloat("int"), 5.0f);
    EXPECT_EQ(store.GetInt("text", 9), 9);
    EXPECT_EQ(store.GetInt("missing", 9), 9);
    EXPECT_EQ(store.GetString("int", "other"), "other");
}

TEST(KeyValueStore, WritesASecondAfterTheFirstChange) {
    TempFolder folder;
    KeyValueStore store, reader;
    store.Open(folder / "values");
    for (int frame = 0; frame < 59; ++frame) {
        store.SetInt("frame", frame);
        store.WriteWhenDue(1 / 60.0f);
    }
    EXPECT_FALSE(exists(folder / "values"));
    store.WriteWhenDue(0.1f);
    EXPECT_TRUE(WaitUntil([&] { return exists(folder / "values"); }));
    reader.Open(folder / "values");
    EXPECT_EQ(reader.GetInt("frame"), 58);
    store.SetInt("frame", 60);
    auto isOnDisk = [&] {
        store.WriteWhenDue(1);
        return ReadFile(folder / "values").value_or("").ends_with("\t60\n");
    };
    EXPECT_TRUE(WaitUntil(isOnDisk)) << "the next change should be written, too";
}

TEST(KeyValueStore, BatchesAreSavedCompletelyOrNotAtAll) {
    TempFolder folder;
    KeyValueStore store;
    store.Open(folder / "values");
    auto onDisk = [&](const char* key) {
        KeyValueStore reader;
        reader.Open(folder / "values");
        return reader.GetInt(key);
    };
    store.Batch([&] {
        store.SetInt("coins", 1);
        store.Batch([&] { store.SetInt("gems", 2); });
        EXPECT_FALSE(store.Flush());  // nothing is written before the outer batch ends
        store.WriteWhenDue(5);
        EXPECT_EQ(onDisk("coins"), 0);
    });
    EXPECT_EQ(onDisk("coins"), 1);
    EXPECT_EQ(onDisk("gems"), 2);

    auto fail = [&] {
        store.SetInt("coins", 50);
        throw std::runtime_error("half way");
    };
    EXPECT_THROW(store.Batch(fail), std::runtime_error);
    EXPECT_EQ(store.GetInt("coins"), 1);  // the failed batch was undone
    EXPECT_TRUE(store.Flush()) << "later changes should still be written";
}

TEST(KeyValueStore, ReportsWhetherAChangeReachedTheDisk) {
    TempFolder folder;
    KeyValueStore store;
    store.Open(folder / "gone/values");
    store.SetInt("coins", 1);
    EXPECT_TRUE(store.Flush());
    std::filesystem::remove_all(folder / "gone");
    std::ofstream(folder / "gone") << "a file where the folder was";
    store.SetInt("coins", 2);
    EXPECT_FALSE(store.HasUnreportedWriteError());
    EXPECT_FALSE(store.Flush());
    EXPECT_TRUE(store.HasUnreportedWriteError());
    store.MarkWriteErrorReported();
    EXPECT_FALSE(store.Flush()) << "flushing should fail as long as the change isn't on disk";
    EXPECT_FALSE(store.HasUnreportedWriteError()) << "the error should be reported only once";
    std::filesystem::remove(folder / "gone");
    EXPECT_TRUE(store.Flush());
    KeyValueStore reader;
    reader.Open(folder / "gone/values");
    EXPECT_EQ(reader.GetInt("coins"), 2);
}

// The disk keeps the new file under its temporary name until its folder is synced, so a power cut would bring back the
// old one.
TEST(KeyValueStore, FlushSyncsTheFolderAfterTheNewFileHasItsName) {
    TempFolder folder;
    KeyValueStore store;
    store.Open(folder / "values");
    int syncedCoins = 0;
    onFolderSync = [&] {
        KeyValueStore reader;
        reader.Open(folder / "values");
        syncedCoins = reader.GetInt("coins");
    };
    for (int coins : {100, 200}) {
        store.SetInt("coins", coins);
        EXPECT_TRUE(store.Flush()) << "file systems that can't sync folders should work, too";
        EXPECT_EQ(syncedCoins, coins);
    }
    onFolderSync = nullptr;
}

TEST(KeyValueStore, DamagedFilesFallBackToThePreviousVersion) {
    TempFolder folder;
    std::string intact, previous;
    {
        KeyValueStore store;
        store.Open(folder / "values");
        for (int coins : {100, 200}) {
            store.SetInt("coins", coins);
            store.Flush();
        }
        intact = *ReadFile(folder / "values");
        previous = *ReadFile(folder / "values.previous");
    }
    std::string withWrongDigit = intact;
    withWrongDigit[withWrongDigit.find("200")] = '9';
    for (const std::string& damaged :
         {std::string(), intact.substr(0, intact.size() - 3), withWrongDigit, intact + "x\tint\t1\n"}) {
        WriteFileAtomically(folder / "values", damaged);
        WriteFileAtomically(folder / "values.previous", previous);
        for (int start = 0; start < 2; ++start) {  // the first start replaces the damaged file
            testing::internal::CaptureStderr();
            KeyValueStore store;
            store.Open(folder / "values");
            EXPECT_EQ(testing::internal::GetCapturedStderr().find("is damaged") != std::string::npos, start == 0);
            EXPECT_EQ(store.GetInt("coins"), 100) << damaged;
        }
    }
}

// Writes pairs of equal numbers as fast as it can. Sends each number into a pipe after Flush, or 0 after
// WriteWhenDue, which doesn't wait for the disk.
[[noreturn]] void WriteUntilKilled(const std::filesystem::path& file, bool inBackground, int pipeEnd) {
    KeyValueStore store;
    store.Open(file);
    store.SetString("filler", std::string(5'000, 'x'));  // makes each write take longer
    for (int number = store.GetInt("first") + 1;; ++number) {
        store.Batch([&] {
            store.SetInt("first", number);
            store.SetInt("last", number);
        });
        if (inBackground) store.WriteWhenDue(1);
        else store.Flush();
        int confirmed = inBackground ? 0 : number;
        if (write(pipeEnd, &confirmed, sizeof confirmed) < 0) _exit(1);
    }
}

void KillWritersAndCheckTheirFile() {
    TempFolder folder;
    int highestConfirmed = 0;
    for (int round = 0; round < 30; ++round) {
        int pipeEnds[2], confirmed = 0;
        ASSERT_EQ(pipe(pipeEnds), 0);
        pid_t child = fork();
        if (child == 0) WriteUntilKilled(folder / "values", /*inBackground=*/round % 2, pipeEnds[1]);
        close(pipeEnds[1]);
        auto readReport = [&] { return read(pipeEnds[0], &confirmed, sizeof confirmed) > 0; };
        ASSERT_TRUE(readReport()) << "the child process should send its first report";
        usleep(static_cast<useconds_t>(round * 997 % 5'000));  // a different delay in each round
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        do highestConfirmed = std::max(highestConfirmed, confirmed);
        while (readReport());
        close(pipeEnds[0]);

        KeyValueStore store;
        store.Open(folder / "values");
        ASSERT_EQ(store.GetInt("first"), store.GetInt("last"));
        ASSERT_GE(store.GetInt("first"), highestConfirmed);
        ASSERT_FALSE(exists(folder / "values.damaged"));
    }
}

TEST(KeyValueStore, AKillAtAnyMomentLeavesAnIntactFile) {
    // Runs in a new process. Earlier tests may have left threads in this one, and a fork copies the locks that they hold.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    auto run = [] {
        KillWritersAndCheckTheirFile();
        const testing::TestResult& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
        for (int i = 0; i < result.total_part_count(); ++i)  // the death test prints what the new process writes here
            std::cerr << result.GetTestPartResult(i).message() << '\n';
        std::exit(result.Failed());
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}

TEST(KeyValueStore, PendingChangesAreWrittenWhenTheProgramEnds) {
    // The death test runs this function again in a new process, which gets the path from the environment.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    TempFolder folder;
    setenv("VALUES", (folder / "values").c_str(), /*overwrite=*/0);
    const std::string values = std::getenv("VALUES");
    auto play = [&] {
        Storage().Open(values);
        Storage().SetInt("coins", 4);
        Storage().Flush();
        Storage().SetInt("coins", 5);
        std::exit(0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
    unsetenv("VALUES");
    KeyValueStore store;
    store.Open(values);
    EXPECT_EQ(store.GetInt("coins"), 5);
}
}
