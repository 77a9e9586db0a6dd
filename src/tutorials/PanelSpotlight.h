// Works out the spotlight for a panel of a tutorial: what is lit, where the hand points, and what must stay
// visible.
#pragma once
#include "popups/TutorialSpotlight.h"

class ItemClick;
struct TutorialPanel;

// Highlights `place` or, if that is null, `target`; `secondHighlight` is highlighted as well. All three may be null.
TutorialSpotlight::Panel SpotlightFor(const TutorialPanel& panel, ItemClick* place, Node* target,
                                      Node* secondHighlight);
