// A text as a part of an address or form: every sign that has a meaning there, and each blank, becomes %20 and the like.
#pragma once
#include <string>

std::string UrlText(const std::string& text);
