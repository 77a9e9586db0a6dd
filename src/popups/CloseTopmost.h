// Handles the back button (Esc): presses the topmost popup's close button or, if it has none, its "no" or the
// button that just continues. A popup that asks for a choice stays open.
#pragma once

void CloseTopmost();
