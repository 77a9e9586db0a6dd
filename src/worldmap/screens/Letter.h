// A letter from the regular guests of a finished world. Closing it opens the list of worlds, which unlocks the next
// world. If that world is already unlocked and installed, the player enters it directly. The map opens the letter as
// soon as no other screen is open (see DueScreens.h), if necessary after the next start of the game.
#pragma once
#include <string>

#include "popups/UIPopup.h"

class Letter : public UIPopup {
  public:
    static std::string PendingKey(int world);  // a storage key that exists while the letter is waiting to open

  protected:
    void OnShow() override;
    void OnClose() override;
};
