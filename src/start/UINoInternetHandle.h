// "No connection": opens when something needs the internet, once, over whatever scene runs.
#pragma once
#include "popups/UIPopup.h"

class UINoInternetHandle : public UIPopup {
  public:
    static void Show();
    void TryAgain();  // closes once there is a connection

    void Fields(FieldList& f) override;
};
