// Flies pictures of coins and gems from where the reward was shown to the wallets in the popup's MiniTopbar.
// Unlimited hearts don't fly: a label with their minutes rises instead. Boosters aren't shown. This is only an
// animation and grants nothing.
#pragma once
#include "platform/base/Vec2.h"

class Node;
struct Reward;

// `from` is a position on the canvas. The label for hearts becomes a child of `screen`. Returns the seconds of real
// time until the last picture lands.
float FlyToWallet(const Reward& reward, Vec2 from, Node& screen);
