/*
 * Clips a node's children by handing its bounds to the painter.
 */
#include "platform/draw/Clip.h"

#include "platform/draw/Painter.h"

REGISTER_COMPONENT(Clip);

void Clip::Draw(Painter& painter) { painter.ClipChildren(node().Bounds()); }
