// Checksums of strings and files, in lower-case hexadecimal, and unique IDs.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);
std::string Sha256OfFile(const std::filesystem::path& file);  // "" if the file cannot be read
std::string NewUuid();  // version 4: "9f0c4e7a-....-4...-....-............"
