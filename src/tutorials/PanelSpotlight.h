// Converts a panel of a tutorial script to one that TutorialSpotlight can show: finds out what to highlight, where
// the hand points, and what the guide should not cover.
#pragma once
#include "popups/TutorialSpotlight.h"

class ItemClick;
struct TutorialPanel;

// Highlights `place` or, if that is null, `target`; `secondHighlight` is highlighted as well. All three may be null.
TutorialSpotlight::Panel SpotlightFor(const TutorialPanel& panel, ItemClick* place, Node* target,
                                      Node* secondHighlight);
