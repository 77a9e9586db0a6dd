// Names that come from outside (friends, saved games) before they stand in a text of ours: without marks such as <b>, without
// control signs and broken bytes, 24 characters at most. Nothing may be left.
#pragma once
#include <string>
#include <string_view>

std::string CleanName(std::string_view name);
