// Reads and writes whole files. Use ReplaceFile for everything that must survive a killed process: readers
// see either the old content or the new, never a partial file.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::filesystem::path& file);  // nullopt if unreadable

// Returns false if writing fails; the old file then stays as it was. `keepOldAs` receives the replaced version.
bool ReplaceFile(const std::filesystem::path& file, std::string_view text,
                 const std::filesystem::path& keepOldAs = {});
