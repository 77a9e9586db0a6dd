// What the back button does to an open screen: as its cross does, else as its "no", else as the button that only leads on.
// A screen that asks for a choice waits for it.
#pragma once

void CloseTopmost();
