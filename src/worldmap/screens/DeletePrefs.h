// Two panels for testers, which share this class. One takes back a level's star and key, or deletes any stored
// value. The other jumps to a level as if the player had reached it.
#pragma once
#include "popups/UIPopup.h"

class TextInput;

class DeletePrefs : public UIPopup {
  public:
    // The button of the first panel. Takes back the star and key, deletes the stored value, or does both, depending
    // on which fields are filled in.
    void DeleteKey();
    void Unlock();  // the button of the second panel: jumps to the level

    void Fields(FieldList& f) override;

  private:
    Ref<TextInput> txtLevel;
    Ref<TextInput> txtRank;  // on the first panel the star to take back, on the second the world
    Ref<TextInput> txtKey;   // the storage key to delete
};

bool JumpToLevel(int world, int level);  // false if there is no such level
