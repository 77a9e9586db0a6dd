#include "platform/net/Unzip.h"

#include <zip.h>

#include <fstream>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <system_error>
#include <vector>

#include "platform/base/Log.h"

namespace fs = std::filesystem;

namespace {
template <class Handle, auto close>
using UniqueHandle = std::unique_ptr<Handle, decltype([](Handle* handle) { close(handle); })>;

// Unzip logs the message after "cannot unpack ARCHIVE: ", so "it" in a message is the archive.
void Require(bool condition, const std::string& message) {
    if (!condition) throw std::runtime_error(message);
}

bool IsInsideFolder(const fs::path& name) {
    return !name.empty() && !name.has_root_path() && *name.lexically_normal().begin() != "..";
}

// Writes an entry to a file and subtracts its real size from `remainingBytes`. The sizes stated in the archive are
// not trusted.
void UnpackEntry(zip_t* archive, uint64_t index, const fs::path& file, uint64_t& remainingBytes) {
    UniqueHandle<zip_file_t, zip_fclose> entry(zip_fopen_index(archive, index, 0));
    Require(entry != nullptr, zip_strerror(archive));
    fs::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary | std::ios::trunc);
    std::vector<char> bytes(256 << 10);
    zip_int64_t count = 0;
    while ((count = zip_fread(entry.get(), bytes.data(), bytes.size())) > 0) {
        Require(static_cast<uint64_t>(count) <= remainingBytes, "its unpacked size is beyond the limit");
        remainingBytes -= static_cast<uint64_t>(count);
        out.write(bytes.data(), count);
    }
    Require(count == 0, "the entry " + file.filename().string() + " is damaged");
    out.close();
    Require(!out.fail(), "cannot write " + file.string());
}

// False if `folder` already contains a folder called `name`, or a file where `name` needs a folder.
bool CanMoveInto(const fs::path& folder, const fs::path& name) {
    for (fs::path parent = name.parent_path(); !parent.empty(); parent = parent.parent_path())
        if (fs::exists(folder / parent) && !fs::is_directory(folder / parent)) return false;
    return !fs::is_directory(folder / name);
}

std::set<fs::path> UnpackAll(const fs::path& archiveFile, const fs::path& folder, UnzipLimit limit) {
    int error = 0;
    UniqueHandle<zip_t, zip_discard> archive(zip_open(archiveFile.c_str(), ZIP_RDONLY, &error));
    Require(archive != nullptr, "it cannot be opened as a zip archive");
    zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    Require(count <= limit.entries, "it has too many entries");

    uint64_t remainingBytes = limit.bytes;
    std::set<fs::path> fileNames;  // if the archive has a name twice, the later file counts
    for (uint64_t i = 0; i < static_cast<uint64_t>(count); ++i) {
        const char* name = zip_get_name(archive.get(), i, 0);
        Require(name && IsInsideFolder(name),
                std::string("an entry leads out of the folder: ") + (name ? name : "?"));
        if (std::string_view(name).ends_with('/')) continue;  // folders are created with their files
        UnpackEntry(archive.get(), i, folder / name, remainingBytes);
        fileNames.insert(fs::path(name).lexically_normal());
    }
    return fileNames;
}
}

bool Unzip(const fs::path& archive, const fs::path& folder, UnzipLimit limit) {
    // The temporary folder is inside the target folder. Both are then on the same disk, and the unpacked files only
    // have to be renamed.
    const fs::path temporary = folder / (archive.filename().string() + ".unpacking");
    std::error_code ignored;
    try {
        fs::remove_all(temporary);  // exists if the game ended while it was unpacking
        const std::set<fs::path> fileNames = UnpackAll(archive, temporary, limit);
        for (auto& name : fileNames)
            Require(CanMoveInto(folder, name), "a file or folder is in the way of " + name.string());
        for (auto& name : fileNames) {
            fs::create_directories((folder / name).parent_path());
            fs::rename(temporary / name, folder / name);
        }
        fs::remove_all(temporary, ignored);
        return true;
    } catch (const std::exception& error) {
        LogWarning("cannot unpack " + archive.string() + ": " + error.what());
        fs::remove_all(temporary, ignored);
        return false;
    }
}
