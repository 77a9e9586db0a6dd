// Unpacks a downloaded archive. Archives are not trusted: one with an entry outside the folder, or one that
// unpacks to more than the limit, is rejected. Files appear in the folder only after all of them have been unpacked.
#pragma once
#include <cstdint>
#include <filesystem>

struct UnzipLimit {
    uint64_t bytes = 1 << 30;  // total size when unpacked
    int64_t entries = 10'000;
};

// Returns false and logs the reason if it fails. The folder then stays as it was, unless the disk failed while the
// unpacked files were being moved into it.
bool Unzip(const std::filesystem::path& archive, const std::filesystem::path& folder, UnzipLimit limit = {});
