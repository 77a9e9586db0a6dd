// Unlimited hearts: for a limited time, losing a level costs no heart.
#pragma once

// Hearts are unlimited for this long, counted from now. Does nothing if they are already unlimited for longer.
void AddTimeInfinity(int minutes);
// Returns how many minutes to grant for a reward: `rewardMinutes` or, if hearts are already unlimited, at least the
// full length of the running period, which then starts again.
int HeartMinutesToGrant(int rewardMinutes);
bool CheckImmortalHeart();        // whether hearts are unlimited now
int UnlimitedHeartSecondsLeft();  // how much longer; 0 if hearts aren't unlimited
