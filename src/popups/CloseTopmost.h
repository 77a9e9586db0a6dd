// Handles the back button: presses the topmost screen's close button or, if it has none, its "no" or the button
// that just continues. A screen that asks for a choice stays open.
#pragma once

void CloseTopmost();
