// Makes an order bubble wobble when it is tapped. It stays a little larger until the chef has been there, as a sign
// that she will come.
#pragma once
#include "platform/scene/Node.h"

void BubbleEffect(Node& bubble, Vec2 restScale);
