// Makes a tapped order bubble wobble. It then stays a little larger; StatusObject shrinks it when the chef has come.
#pragma once
#include "platform/scene/Node.h"

void BubbleEffect(Node& bubble, Vec2 restScale);
