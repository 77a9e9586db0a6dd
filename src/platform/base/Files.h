// Reads and replaces whole files. Readers find either the old content or the new, even after a crash, never a
// partial file.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::filesystem::path& file);  // nullopt if it cannot be read

// If `backup` is set, the old version is kept there. Returns false if writing fails; the old file then stays
// as it was.
bool WriteFileAtomically(const std::filesystem::path& file, std::string_view text,
                         const std::filesystem::path& backup = {});
