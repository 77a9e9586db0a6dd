// Unlimited hearts: for a limited time, losing a level costs no heart.
#pragma once

// Hearts are unlimited for this long, counted from now. Does nothing if they are already unlimited for longer.
void AddTimeInfinity(int minutes);
// Returns how many minutes to grant for a reward: usually `rewardMinutes`. But if hearts are already unlimited for a
// longer period, the reward starts that period again at its full length.
int HeartMinutesToGrant(int rewardMinutes);
bool CheckImmortalHeart();        // whether hearts are unlimited now
int UnlimitedHeartSecondsLeft();  // how much longer; 0 if hearts aren't unlimited
