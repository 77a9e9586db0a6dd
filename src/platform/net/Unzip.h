// Unpacks a downloaded archive. It comes from outside, so it is refused when an entry leads out of the folder
// or when it grows beyond the limit. Files appear in the folder only after all of them could be read.
#pragma once
#include <cstdint>
#include <filesystem>

struct UnzipLimit {
    uint64_t bytes = 1 << 30;  // of all files together, unpacked
    int64_t entries = 10'000;
};

// False, and the reason in the log, if the archive cannot be taken; the folder is then as it was.
bool Unzip(const std::filesystem::path& archive, const std::filesystem::path& folder, UnzipLimit limit = {});
