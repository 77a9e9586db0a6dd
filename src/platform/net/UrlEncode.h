// Percent-encodes a single value for a URL or form: "a/b c" becomes "a%2Fb%20c".
#pragma once
#include <string>

std::string UrlEncode(const std::string& text);
