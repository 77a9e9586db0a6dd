// Unlimited hearts: for a limited time, losing a level costs no heart.
#pragma once

void AddTimeInfinity(int minutes);  // from now on; does nothing if hearts are already unlimited for longer
// Returns how many minutes to grant for a reward of `minutes`. If hearts are already unlimited, the reward starts
// that period again, so the result is at least the period's whole length.
int UnlimitedHeartMinutes(int minutes);
bool CheckImmortalHeart();        // hearts are unlimited now
int UnlimitedHeartSecondsLeft();  // how much longer; 0 if hearts aren't unlimited
