// Percent-encodes a string for a URL or form: a space becomes %20, for example.
#pragma once
#include <string>

std::string UrlEncode(const std::string& text);
