// Closes the topmost popup when the player presses the back button (Esc) or, on a map, taps beside the popup.
// Presses its close button or, if it has none, its "no", a button that just continues, or its only button. A popup
// without any of these stays open.
#pragma once

void CloseTopmost();
