// The debug log, on standard error. Errors are also collected, because a test fails if the game logs one that the
// test did not expect.
#pragma once
#include <filesystem>
#include <string>
#include <vector>

void Log(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);
void AlsoLogTo(const std::filesystem::path& file);  // from now on, in addition; "" ends that

std::vector<std::string> TakeLoggedErrors();  // errors logged since the last call
