// Prepares a kitchen when its scene opens and opens it for the shift when the goal was shown: unveils new foods, starts
// the machines and the music, uses the chosen boosters. What a restaurant has of its own stands in its scene file.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"
#include "state/Singleton.h"

class Station;

class RestaurantSetup : public MonoSingleton<RestaurantSetup> {
  public:
    void OpenFood();  // the goal popup calls it when it has gone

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
