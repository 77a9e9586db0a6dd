// The first spin of the wheel of fortune is free each day.
#pragma once

bool IsSpinFree();
void MarkFreeSpinUsed();  // further spins cost coins until tomorrow
void RenewFreeSpin();     // gives the free spin back if a new day has begun; IsSpinFree() does this itself
