#include "platform/base/Utf8.h"

static bool Begins(char byte) { return (byte & 0xc0) != 0x80; }

int SignCount(std::string_view text) { return static_cast<int>(std::ranges::count_if(text, Begins)); }

std::string FirstSigns(std::string_view text, int count) {
    size_t end = 0;
    for (; end < text.size(); ++end)
        if (Begins(text[end]) && count-- <= 0) break;
    return std::string(text.substr(0, end));
}
