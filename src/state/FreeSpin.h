// The first spin of the wheel is free each day.
#pragma once

bool IsSpinFree();
void MarkFreeSpinUsed();  // from now on a spin costs coins, until tomorrow
void RenewFreeSpin();     // if it is a new day; the functions above call it themselves
