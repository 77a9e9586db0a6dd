// Unpacks a downloaded zip archive. Archives are not trusted: they are rejected if an entry lies outside the folder
// or if they exceed the limit. Files appear in the folder only after all of them have been unpacked, and replace
// those of the same name.
#pragma once
#include <cstdint>
#include <filesystem>

struct UnzipLimit {
    uint64_t bytes = 1 << 30;  // total unpacked size
    int64_t entries = 10'000;
};

// If unpacking fails, this logs the reason, returns false and leaves the files in the folder as they were. (Only a
// disk error while the unpacked files are moved into the folder can leave some of them there.)
bool Unzip(const std::filesystem::path& archive, const std::filesystem::path& folder, UnzipLimit limit = {});
