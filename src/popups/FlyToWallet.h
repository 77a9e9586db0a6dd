// Flies the coins and gems of a reward from where they were shown to the small wallet of the same screen.
// Unlimited hearts don't fly: a label with their minutes rises instead.
#pragma once
#include "platform/base/Vec2.h"

class Node;
struct Reward;

// Returns the seconds of real time until the last piece lands.
float FlyToWallet(const Reward& reward, Vec2 from, Node& screen);
