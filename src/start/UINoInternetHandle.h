// The "No connection" popup, which can open over any scene.
#pragma once
#include "popups/UIPopup.h"

class UINoInternetHandle : public UIPopup {
  public:
    static void Show();  // does nothing if the popup is already open
    void TryAgain();     // the button: closes the popup if there is a connection now, otherwise shakes it

    void Fields(FieldList& f) override;
};
