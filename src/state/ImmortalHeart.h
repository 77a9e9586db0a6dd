// Unlimited hearts: for some minutes, losing a level costs none.
#pragma once

void AddTimeInfinity(int minutes);  // from now on, unless they are already unlimited for longer
int AtLeastRunningMinutes(int minutes);  // for a reward that restarts a running time: at least that time's full length
bool CheckImmortalHeart();
int SecondsOfImmortalHeart();  // seconds left; 0 if hearts aren't unlimited
