// Unlimited hearts: for a limited time, losing a level costs no heart.
#pragma once

void AddTimeInfinity(int minutes);  // starts now; does nothing if hearts are already unlimited for longer
// The length for a reward of `minutes`. If hearts are already unlimited, the reward restarts that period, so it
// must be at least as long as the whole period.
int UnlimitedHeartMinutes(int minutes);
bool CheckImmortalHeart();        // hearts are unlimited now
int UnlimitedHeartSecondsLeft();  // how much longer; 0 if hearts aren't unlimited
