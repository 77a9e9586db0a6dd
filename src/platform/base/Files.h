// Whole files at once. ReplaceFile is how everything that must survive a kill is written: whoever opens the
// file finds the old text or the new one, never a part.
#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> ReadFile(const std::filesystem::path& file);  // none if it cannot be read

// False if the disk refused, and then the old file still stands. `keepOldAs` gets the version replaced.
bool ReplaceFile(const std::filesystem::path& file, std::string_view text,
                 const std::filesystem::path& keepOldAs = {});
