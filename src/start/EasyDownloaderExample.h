// Runs on the title screen when the program starts: checks the screen, language and country, asks the web host for
// newer versions and reads the configuration database. Then DataController takes over.
#pragma once
#include "platform/base/Json.h"
#include "platform/scene/Component.h"

class EasyDownloaderExample : public Component {
  public:
    void OnEnable() override;
    void OnStart() override;

  private:
    Task Start();
    static void OnCheckIPADDevice();
    void OnGetPlayerCountry();
    Task LoadVersionDB();
    static void ApplyVersionFile(const Json& versions);
    static void LoadDefaultVersionBundle();  // when the web host's version file can't be read
    void OnNextScene();
};
