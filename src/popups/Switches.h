// The sound, music and notification switches of the pause screen and the settings: a picture each, with a switch below it.
#pragma once

class Component;

void ShowSwitches(const Component& screen);  // in their current state
