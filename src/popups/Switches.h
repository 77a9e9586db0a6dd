// The switches for sound, music and notifications in the pause screen and the settings. Each has a
// picture above it.
#pragma once

class Component;

void ShowSwitches(const Component& screen);  // shows which of them are on
