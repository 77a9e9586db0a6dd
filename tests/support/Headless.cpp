// Sets environment variables before main() runs. Tests really draw and play sounds, but without a screen or
// loudspeakers. To watch a test, set SDL_VIDEODRIVER=x11; to hear it, set SDL_AUDIODRIVER=pulseaudio. The game runs
// in English, whatever the language of the machine.
#include <cstdlib>

constexpr int KeepExisting = 0, Overwrite = 1;  // the last argument of setenv()
[[maybe_unused]] static const int audio = setenv("SDL_AUDIODRIVER", "dummy", KeepExisting);
[[maybe_unused]] static const int video = setenv("SDL_VIDEODRIVER", "offscreen", KeepExisting);
[[maybe_unused]] static const int language = setenv("LANG", "C.UTF-8", Overwrite);
[[maybe_unused]] static const int languageList = unsetenv("LANGUAGE");  // a list of more languages

// Some versions of the graphics drivers and of FreeType never free all their memory. That is no leak in the game.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libEGL_mesa\nleak:libgallium\nleak:FT_Glyph_To_Bitmap";
}
