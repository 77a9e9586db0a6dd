// Sound, music and notices, as the pause of a level and the settings show them: a picture and a switch below it.
#pragma once

class Component;

void ShowSwitches(const Component& screen);  // as they are now
