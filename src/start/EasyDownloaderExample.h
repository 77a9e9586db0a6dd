// From the program's start to an open configuration, behind the title: screen, language, country, what the web host has new,
// tables. Then a new player is greeted and everyone else handed on to DataController.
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
    static void TakeVersions(const Json& told);
    static void LoadDefaultVersionBundle();  // what counts while no version file of the web host was read
    void OnNextScene();
};
