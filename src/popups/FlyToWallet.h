// Lets a reward fly from where it was shown to the small wallet of the same screen. Unlimited hearts show a rising badge
// instead.
#pragma once
#include "platform/base/Vec2.h"

class Node;
struct Reward;

float FlyToWallet(const Reward& reward, Vec2 from, Node& screen);  // seconds of real time until the last piece lands
