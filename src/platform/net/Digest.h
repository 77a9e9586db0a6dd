// Checksums (digests) of strings and files, in lower-case hexadecimal, and random IDs.
#pragma once
#include <filesystem>
#include <string>
#include <string_view>

std::string Md5(std::string_view data);
std::string Sha256(std::string_view data);
std::string Sha256OfFile(const std::filesystem::path& file);  // "" if the file cannot be read
std::string NewUuid();  // random, like "9f0c4e7a-52d1-4c3b-8a60-1f2e3d4c5b6a"
