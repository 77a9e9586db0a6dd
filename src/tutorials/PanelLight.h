// Works out what a panel of a tutorial lights, where its hand points, and what must not be covered.
#pragma once
#include "popups/TutorialSpotlight.h"

class ItemClick;
struct TutorialPanel;

// Takes a place in the kitchen or any other node; `leave` is lit, too.
TutorialSpotlight::Panel LightOf(const TutorialPanel& panel, ItemClick* place, Node* target, Node* leave);
