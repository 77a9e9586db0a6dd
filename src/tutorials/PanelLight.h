// Works out what a panel of a lesson lights, where its hand points, and what must not be covered.
#pragma once
#include "popups/LessonLight.h"

class ItemClick;
struct LessonPanel;

// Takes a place in the kitchen or any other node; `leave` is lit, too.
LessonLight::Panel LightOf(const LessonPanel& panel, ItemClick* place, Node* target, Node* leave);
