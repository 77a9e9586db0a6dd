// What a screen gives flies from where it lies to the small wallet of that screen; endless hearts rise above it.
#pragma once
#include "platform/base/Vec2.h"

class Node;
struct Prize;

float FlyToWallet(const Prize& prize, Vec2 from, Node& screen);  // seconds of real time until the last piece lands
