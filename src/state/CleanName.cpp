#include "state/CleanName.h"

#include "platform/base/Utf8.h"
#include "platform/text/Marks.h"

namespace {
constexpr int Most = 24;
constexpr char32_t Broken = 0xfffd;

bool IsControl(char32_t sign) {
    return sign < 0x20 || (sign >= 0x7f && sign < 0xa0) ||  // line ends, escapes
           sign == 0x200b || sign == 0xfeff ||              // invisible
           (sign >= 0x200e && sign <= 0x200f) || (sign >= 0x2028 && sign <= 0x202e) ||
           (sign >= 0x2060 && sign <= 0x206f);  // change the text direction
}
}  // namespace

std::string CleanName(std::string_view name) {
    std::string words, clean;
    for (auto& part : ReadMarks(name)) words += part.words;
    int length = 0;
    for (std::string_view rest = words; !rest.empty() && length < Most;) {
        std::string_view before = rest;
        char32_t sign = TakeSign(rest);
        if (IsControl(sign) || sign == Broken || (sign == ' ' && clean.empty())) continue;
        if (sign == '<') continue;  // could begin a tag together with the text that follows
        clean += before.substr(0, before.size() - rest.size());
        ++length;
    }
    return clean;
}
