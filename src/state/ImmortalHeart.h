// Unlimited hearts: for a limited time, losing a level costs no heart.
#pragma once

// Hearts are unlimited for this long, counted from now. Does nothing if they are already unlimited for longer.
void AddTimeInfinity(int minutes);
// How many minutes to grant for a reward of `minutes`. These are the same, unless hearts are already unlimited for a
// longer period: then the reward starts that period again at its full length.
int HeartMinutesToGrant(int minutes);
bool CheckImmortalHeart();        // whether hearts are unlimited now
int UnlimitedHeartSecondsLeft();  // how much longer; 0 if hearts aren't unlimited
