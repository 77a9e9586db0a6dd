// Percent-encodes a string for a URL or form: spaces and reserved characters become %20 and so on.
#pragma once
#include <string>

std::string UrlEncode(const std::string& text);
