/*
 * Checks Unzip with archives that MakeZip writes through libzip into a temporary folder. A good
 * archive must replace files of the same name and leave others alone; a rejected one must leave
 * the target folder as it was. For defects that libzip won't write, the tests change the bytes of
 * a finished archive.
 */
#include <gtest/gtest.h>
#include <zip.h>

#include <filesystem>
#include <iterator>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Files.h"
#include "platform/net/Unzip.h"
#include "support/TempFolder.h"

namespace {
using Entries = std::vector<std::pair<std::string, std::string>>;  // path in the archive, content

void MakeZip(const std::filesystem::path& file, const Entries& entries) {
    zip_t* archive = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    // libzip doesn't copy these buffers and reads them only in zip_close, so the entries must live
    // until then.
    for (auto& [path, content] : entries)
        zip_file_add(archive, path.c_str(), zip_source_buffer(archive, content.data(), content.size(), 0), 0);
    // A failed ASSERT leaves only this function, and the calling test goes on.
    ASSERT_EQ(zip_close(archive), 0);
}

TEST(Unzip, UnpacksAPackOverItsOldVersion) {
    TempFolder folder;
    WriteFileAtomically(folder / "to/map/a.json", "old");
    WriteFileAtomically(folder / "to/other", "kept");
    MakeZip(folder / "map.zip",
            {{"map/a.json", "new"}, {"map/deep/b", std::string(1'000'000, 'b')}, {"empty", ""}});
    EXPECT_TRUE(Unzip(folder / "map.zip", folder / "to"));
    EXPECT_EQ(ReadFile(folder / "to/map/a.json"), "new");
    EXPECT_EQ(file_size(folder / "to/map/deep/b"), 1'000'000u);
    EXPECT_EQ(ReadFile(folder / "to/empty"), "");
    EXPECT_EQ(ReadFile(folder / "to/other"), "kept");
    EXPECT_FALSE(exists(folder / "to/map.zip.unpacking"));  // the temporary folder
}

TEST(Unzip, RejectedArchivesChangeNothing) {
    TempFolder folder;
    // This entry comes first in most of the archives. If Unzip wrote files before it had checked
    // all entries, "old" would be overwritten and the test would fail.
    const std::pair<std::string, std::string> good = {"good", "new"};
    struct Case {
        const char* reason;  // part of the logged message
        Entries entries;
    };
    // The limits below are 4000 bytes and 4 entries. The "big" file alone has 5000 bytes, and the
    // last archive has five entries.
    for (auto& [reason, entries] :
         std::vector<Case>{{"leads out", {good, {"../out", "x"}}},
                           {"leads out", {good, {"map/../../out", "x"}}},
                           {"leads out", {good, {"/tmp/out", "x"}}},
                           {"beyond the limit", {good, {"big", std::string(5000, 'x')}}},
                           {"in the way", {{"a", "x"}, {"good/b", "x"}}},  // the target folder has a file "good"
                           {"too many", {good, {"a", ""}, {"b", ""}, {"c", ""}, {"d", ""}}}}) {
        WriteFileAtomically(folder / "to/good", "old");
        MakeZip(folder / "bad.zip", entries);
        testing::internal::CaptureStderr();
        EXPECT_FALSE(Unzip(folder / "bad.zip", folder / "to", {.bytes = 4000, .entries = 4}));
        EXPECT_NE(testing::internal::GetCapturedStderr().find(reason), std::string::npos)
            << "the log should say: " << reason;
        EXPECT_EQ(ReadFile(folder / "to/good"), "old");
        EXPECT_FALSE(exists(folder / "out"));
        // Counting the folder's contents also catches a temporary folder that was left behind.
        EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "to"), {}), 1);  // only "good"
    }
}

TEST(Unzip, TheLastOfTwoFilesWithOneNameWins) {
    TempFolder folder;
    // Both names have the same length, so renaming moves no other byte. The name is stored twice
    // for each file, beside its data and in the directory at the end, hence the loop below.
    MakeZip(folder / "pack.zip", {{"twin-1", "first"}, {"twin-2", "second"}});
    std::string bytes = *ReadFile(folder / "pack.zip");
    // libzip refuses to write the same name twice, so the second file is renamed in the archive.
    for (size_t position = 0; (position = bytes.find("twin-2", position)) != std::string::npos;)
        bytes[position + 5] = '1';
    WriteFileAtomically(folder / "pack.zip", bytes);
    EXPECT_TRUE(Unzip(folder / "pack.zip", folder / "to"));
    EXPECT_EQ(ReadFile(folder / "to/twin-1"), "second");
}

TEST(Unzip, RejectsDamagedArchives) {
    TempFolder folder;
    std::string noise;  // over 1000 bytes even when compressed, so that byte 1000 of the archive is data
    // The largest square is just under 400 million, so it fits into an unsigned int.
    for (unsigned i = 0; i < 20'000; ++i) noise += static_cast<char>(i * i >> 3);
    MakeZip(folder / "pack.zip", {{"data", noise}});
    std::string intact = *ReadFile(folder / "pack.zip"), flipped = intact;
    flipped[1000] ^= 1;
    // One archive has a single wrong bit in its data, one has lost its second half with the
    // directory at the end, and one isn't a zip file at all.
    for (const std::string& damaged :
         {flipped, intact.substr(0, intact.size() / 2), std::string("<html>404</html>")}) {
        WriteFileAtomically(folder / "pack.zip", damaged);
        EXPECT_FALSE(Unzip(folder / "pack.zip", folder / "to"));
        EXPECT_FALSE(exists(folder / "to/data"));
    }
    // A missing archive is reported like a damaged one, by returning false.
    EXPECT_FALSE(Unzip(folder / "missing.zip", folder / "to"));
}
}
