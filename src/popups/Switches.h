// The switches for sound, music and notifications on the pause screen and in the settings. Each has a
// picture above it.
#pragma once

class Component;

void UpdateSwitches(const Component& screen);  // draws each as on or off
