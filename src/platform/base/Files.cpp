#include "platform/base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <fstream>
#include <sstream>
#include <system_error>
#include <utility>

#include "platform/base/Log.h"

namespace fs = std::filesystem;

namespace {
// True only once the text is on the disk, not just in the system's cache.
bool WriteToDisk(const fs::path& file, std::string_view text) {
    int descriptor = open(file.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (descriptor < 0) return false;
    while (!text.empty()) {
        ssize_t written = write(descriptor, text.data(), text.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) break;
        text.remove_prefix(static_cast<size_t>(written));
    }
    bool onDisk = text.empty() && fsync(descriptor) == 0;
    return close(descriptor) == 0 && onDisk;
}

// Without this, a power cut can undo a rename that happened seconds ago. Errors are ignored, because some file systems
// can't sync folders, and the renamed file is valid anyway.
void SyncFolder(const fs::path& folder) {
    const int descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (descriptor < 0) return;
    fsync(descriptor);
    close(descriptor);
}

// Links or copies the file instead of renaming it, so that the original exists at every moment.
void BackUp(const fs::path& file, const fs::path& backup) {
    std::error_code error;
    if (!fs::exists(file, error)) return;
    fs::remove(backup, error);
    fs::create_hard_link(file, backup, error);
    if (error)
        fs::copy_file(file, backup, fs::copy_options::overwrite_existing, error);  // some disks have no hard links
}
}

std::optional<std::string> ReadFile(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    std::ostringstream text;
    if (!in || fs::is_directory(file)) return {};              // std::ifstream also opens folders
    if (!(text << in.rdbuf()) && in.peek() != EOF) return {};  // << also fails if the file is empty
    return std::move(text).str();
}

bool WriteFileAtomically(const fs::path& file, std::string_view text, const fs::path& backup) {
    std::error_code error;
    fs::create_directories(file.parent_path(), error);
    fs::path temporary = file;
    temporary += ".new";
    if (!WriteToDisk(temporary, text)) {
        LogWarning("cannot write " + temporary.string() + ": " + std::strerror(errno));
        return false;
    }
    if (!backup.empty()) BackUp(file, backup);
    fs::rename(temporary, file, error);
    if (error) LogWarning("cannot write " + file.string() + ": " + error.message());
    else SyncFolder(file.parent_path());
    return !error;
}
