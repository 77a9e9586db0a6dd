// Despite its name, this is no example: it runs whenever the title screen opens. It detects the screen shape,
// language and country, asks the web host for newer versions and reads the configuration database. Then
// DataController takes over.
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
    Task LoadVersionDB();  // waits for UpdateCheck, then applies the version file if there is one
    static void ApplyVersionFile(const Json& versions);  // copies versions and settings from it
    static void LoadDefaultVersionBundle();  // without that file: uses installed versions and stored settings
    void OnNextScene();  // reads the configuration database, then lets DataController continue
};
