/*
 * Bursts hearts 160 units above the given place, whatever the line.
 */
#include "ui_fx/PlayYummy.h"

#include "platform/draw/Particles.h"
#include "platform/scene/Stage.h"

void ShowYummy(int, Vec2 at) { Burst("hearts", TheStage().Root(), at + Vec2{0, 160}); }
