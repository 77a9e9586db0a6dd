// Despite its name, this is no example: it runs whenever the title screen opens. It detects the screen shape,
// language and country. It asks the web host for the version file, which lists the newest version of each download.
// Then it reads the configuration database, and DataController takes over.
#pragma once
#include "platform/base/Json.h"
#include "platform/scene/Component.h"

class EasyDownloaderExample : public Component {
  public:
    void OnEnable() override;
    void OnStart() override;

  private:
    Task PrepareGame();
    static void OnCheckIPADDevice();  // detects the proportions of tablets and long phones, and notches
    void OnGetPlayerCountry();
    Task LoadVersionDB();  // waits for UpdateCheck, then applies the version file if it has arrived
    static void ApplyVersionFile(const Json& versions);  // copies versions and settings from it
    static void LoadDefaultVersionBundle();  // without a version file: uses installed versions and stored settings
    void OnNextScene();  // reads the configuration database, then lets DataController continue
};
