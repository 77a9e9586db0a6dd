// Tests really draw and play sounds, but without a screen or loudspeakers. To watch a test, set
// SDL_VIDEODRIVER=x11; to hear it, set SDL_AUDIODRIVER=pulseaudio. The game runs in English, whatever the language
// of the machine.
#include <cstdlib>

[[maybe_unused]] static const int audio = setenv("SDL_AUDIODRIVER", "dummy", 0);
[[maybe_unused]] static const int video = setenv("SDL_VIDEODRIVER", "offscreen", 0);
[[maybe_unused]] static const int language = setenv("LANG", "C.UTF-8", 1) + unsetenv("LANGUAGE");

// Newer graphics drivers and FreeType 2.14 never free some of their memory. These are not leaks in the game.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libEGL_mesa\nleak:libgallium\nleak:FT_Glyph_To_Bitmap";
}
