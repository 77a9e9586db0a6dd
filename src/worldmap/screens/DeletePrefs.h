// Two panels for testers, which share this class. One takes back a level's star and key, or deletes any stored
// value. The other jumps to a level as if the player had reached it.
#pragma once
#include "popups/UIPopup.h"

class TextInput;

class DeletePrefs : public UIPopup {
  public:
    void DeleteKey();  // the button of the first panel; does one or both, depending on what was entered
    void Unlock();     // the button of the second panel

    void Fields(FieldList& f) override;

  private:
    Ref<TextInput> txtLevel;
    Ref<TextInput> txtRank;  // on the first panel the star to take back, on the second the world
    Ref<TextInput> txtKey;   // the storage key to delete
};

bool JumpToLevel(int world, int level);  // false if there is no such level
