// From the program's start to an open configuration, behind the title: screen, language, country, tables. Then a new
// player is greeted and everyone else handed on to DataController.
#pragma once
#include "platform/scene/Component.h"

class EasyDownloaderExample : public Component {
  public:
    void OnEnable() override;
    void OnStart() override;

  private:
    Task Start();
    static void OnCheckIPADDevice();
    void OnGetPlayerCountry();
    static void LoadDefaultVersionBundle();  // what counts while no version file of the web host was read
    void OnNextScene();
};
