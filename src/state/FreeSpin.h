// The first spin of the prize wheel is free each day.
#pragma once

bool IsSpinFree();
void MarkFreeSpinUsed();  // further spins cost coins until tomorrow
void RenewFreeSpin();     // does nothing until a new day has begun; the functions above call it themselves
