// Opens the kitchen after the level's goal has been shown: introduces new foods (see kitchen/Foods.h), and starts
// the machines, the music and the level.
#pragma once
#include <string>
#include <vector>

#include "platform/scene/Component.h"
#include "state/Singleton.h"

class Station;

class RestaurantSetup : public MonoSingleton<RestaurantSetup> {
  public:
    void OpenFood();  // opens the kitchen; called when the goal popup has closed

    std::string music;  // name of the restaurant's music: "donut"

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    // Reveals the stations of a new food, such as lettuce. If `presentsDish` is set, first shows a dish that
    // contains it, such as a lettuce burger.
    Task IntroduceFood(int food, bool presentsDish);
    Task ShowNewDish(Ref<Station> station);  // the dish flies to this station, which has the new food
    Task RevealStations(std::vector<Ref<Station>> stations, float delay);  // after `delay` seconds
    void SetTutorial();  // starts the level and, if it has one, its tutorial
};
