// Who leaves the game in the middle of a level has lost a heart if he does not come back. The map tells him of it.
#pragma once

void HoldHeart(bool hidden);  // the game goes out of sight, or comes back
