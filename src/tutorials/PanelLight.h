// What a panel of a lesson lights, where its hand points, and what stays in sight.
#pragma once
#include "popups/LessonLight.h"

class ItemClick;
struct LessonPanel;

// A place of the kitchen or any other node; `leave` is lit, too.
LessonLight::Panel LightOf(const LessonPanel& panel, ItemClick* place, Node* target, Node* leave);
