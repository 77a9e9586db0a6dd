// The debug log. LogError also counts: a test fails when the game logged an error that it did not expect.
#pragma once
#include <string>
#include <vector>

void Log(const std::string& text);
void LogWarning(const std::string& text);
void LogError(const std::string& text);

std::vector<std::string> TakeLoggedErrors();  // what LogError got since the last call
