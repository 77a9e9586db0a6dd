// The back button presses the close button of the topmost screen, or else its "no", or else the button that just continues.
// A screen that asks for a choice stays open.
#pragma once

void CloseTopmost();
