// Two panels for testers. One takes back a level's star and key or deletes any stored value; the other jumps
// to a level as if the player had reached it.
#pragma once
#include "popups/UIPopup.h"

class TextInput;

class DeletePrefs : public UIPopup {
  public:
    void DeleteKey();
    void Unlock();

    void Fields(FieldList& f) override;

  private:
    Ref<TextInput> txtLevel, txtRank, txtKey;  // the jump takes the world from txtRank
};

bool JumpToLevel(int world, int level);  // returns false and does nothing if there is no such level
