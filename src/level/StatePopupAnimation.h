// Makes a tapped order bubble wobble. It stays a little larger until the chef has been there.
#pragma once
#include "platform/scene/Node.h"

void BubbleEffect(Node& bubble, Vec2 restScale);
