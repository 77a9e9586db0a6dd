// Two panels for testers. One takes back a level's star and key, or deletes any stored value. The other jumps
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
    Ref<TextInput> txtLevel, txtRank, txtKey;  // to jump, the tester enters the world in txtRank
};

bool JumpToLevel(int world, int level);  // false if there is no such level
