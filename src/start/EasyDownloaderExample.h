// Despite its name, this is no example: it runs on the title screen when the program starts. It detects the screen
// shape, language and country, asks the web host for newer versions and reads the configuration database. Then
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
    static void OnCheckIPADDevice();  // detects nearly square and very long screens, and notches
    void OnGetPlayerCountry();
    Task LoadVersionDB();                                // waits for the web host's version file
    static void ApplyVersionFile(const Json& versions);  // copies versions and settings from it
    static void LoadDefaultVersionBundle();  // without that file: uses installed versions and stored settings
    void OnNextScene();  // reads the configuration database, then lets DataController continue
};
