/*
 * Parses six or eight hex digits into one number laid out as rrggbbaa, then splits it into
 * channels.
 */
#include "platform/base/Color.h"

#include <charconv>
#include <system_error>

Color Color::FromHex(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    unsigned value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};  // white
    if (text.size() == 6) value = value << 8 | 0xff;                          // opaque
    else if (text.size() != 8) return {};
    // "#ff8000" has become 0xff8000ff here, so shift 16 gives 0x80, about 0.5 green.
    auto channel = [value](int shift) { return static_cast<float>(value >> shift & 0xff) / 255.0f; };
    return {channel(24), channel(16), channel(8), channel(0)};
}
