/*
 * Checks the MD5 and SHA-256 functions against known hashes, and that new UUIDs are lowercase, of
 * version 4 and different from one call to the next.
 */
#include <gtest/gtest.h>

#include <regex>
#include <string>

#include "platform/base/Files.h"
#include "platform/net/Digest.h"
#include "support/TempFolder.h"

namespace {
TEST(Digest, MatchesPublishedHashes) {
    EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Sha256("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    TempFolder folder;
    const std::string longText(100'000, 'a');  // more than Sha256OfFile reads at once
    WriteFileAtomically(folder / "file", longText);
    EXPECT_EQ(Sha256OfFile(folder / "file"), Sha256(longText));
    // A missing file gives an empty string, which can't be mistaken for a hash, even that of an
    // empty file.
    EXPECT_EQ(Sha256OfFile(folder / "missing"), "");
}

TEST(Digest, UuidsAreUniqueAndOfVersion4) {
    std::string uuid = NewUuid();
    EXPECT_TRUE(std::regex_match(
        uuid, std::regex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}")))
        << uuid;
    EXPECT_NE(uuid, NewUuid());
}
}
