// What the back button does to an open screen: as its cross does, or its only button. A screen that asks for a choice waits
// for it.
#pragma once

void CloseTopmost();
