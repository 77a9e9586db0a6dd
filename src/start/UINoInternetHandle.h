// The "No connection" popup: opens over any scene when something needs the internet, but only once at a time.
#pragma once
#include "popups/UIPopup.h"

class UINoInternetHandle : public UIPopup {
  public:
    static void Show();
    void TryAgain();  // closes once there is a connection

    void Fields(FieldList& f) override;
};
