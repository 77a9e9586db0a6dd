// Tests play all sounds and draw all pictures, but nobody hears or sees them. SDL_AUDIODRIVER=pulseaudio lets you
// listen, SDL_VIDEODRIVER=x11 lets you look. The game speaks English to them, whatever the language of the machine.
#include <cstdlib>

[[maybe_unused]] static const int unheard = setenv("SDL_AUDIODRIVER", "dummy", 0);
[[maybe_unused]] static const int unseen = setenv("SDL_VIDEODRIVER", "offscreen", 0);
[[maybe_unused]] static const int english = setenv("LANG", "C.UTF-8", 1) + unsetenv("LANGUAGE");

// What newer graphics drivers and freetype 2.14 keep for themselves is no leak of the game's.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libEGL_mesa\nleak:libgallium\nleak:FT_Glyph_To_Bitmap";
}
