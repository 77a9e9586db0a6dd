// The bubble with an order wobbles when it is tapped, and stays a little larger until it opens anew: this guest is next.
#pragma once
#include "platform/scene/Node.h"

void BubbleEffect(Node& bubble, Vec2 rest);
