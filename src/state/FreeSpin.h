// The first spin of the wheel is free each day.
#pragma once

bool IsSpinFree();
void NoteSpin();       // from now on a spin costs coins, until tomorrow
void RenewFreeSpin();  // if it is another day; whoever asks above has it done
