// Prepares a kitchen when its scene opens, and opens it for the shift once the goal has been shown: unveils new
// foods and starts the machines and the music. Whatever is special about a restaurant is in its scene file.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"
#include "state/Singleton.h"

class Station;

class RestaurantSetup : public MonoSingleton<RestaurantSetup> {
  public:
    void OpenFood();  // called when the goal popup has closed

    std::string music;  // "donut"

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    Task Unveil(int food, bool presented);
    Task Present(Ref<Station> station);
    Task Reveal(std::vector<Ref<Station>> stations, float later);
    void SetTutorial();
};
