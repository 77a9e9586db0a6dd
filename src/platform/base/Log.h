// The debug log. Errors are also recorded: a test fails if the game logs an error that the test did not expect.
#pragma once
#include <string>
#include <vector>

void Log(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);

std::vector<std::string> TakeLoggedErrors();  // errors logged since the last call
