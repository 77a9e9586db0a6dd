// A screen that opens by itself takes no tap away: until its panel stands there, one beside it still means what lies below.
#pragma once

class UIPopup;

void LetTapsPass(UIPopup* unasked);  // just opened; none is fine
