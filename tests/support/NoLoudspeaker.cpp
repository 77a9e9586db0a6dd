// Tests play all sounds, but nobody hears them. SDL_AUDIODRIVER=pulseaudio lets you listen.
#include <cstdlib>

[[maybe_unused]] static const int silent = setenv("SDL_AUDIODRIVER", "dummy", 0);
