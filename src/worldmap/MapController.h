// The bars around a map. They leave the screen while something covers it and come back when it has gone, by themselves:
// no screen has to ask for it. What their buttons lead to stands in MapButtons.cpp.
#pragma once
#include <vector>

#include "platform/motion/Tween.h"
#include "state/Singleton.h"

struct MapButton;

class MapController : public MonoSingleton<MapController> {
  public:
    void HidenNav();  // until ShowNav, whatever opens and closes meanwhile
    void ShowNav();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void BindButtons();
    void ShowButtons();  // those that lead somewhere, and the dots where something waits
    void BringInNew();   // buttons that the player sees for the first time
    void Look();
    void Slide(bool out);

    struct Bar {
        Ref<Node> bar;
        Vec2 away;    // how far it goes to be out of sight
        Vec2 rest{};  // on the smallest screen; on larger ones it keeps to the edge it leaves over
        Tween slide{};
        Vec2 Place(bool hidden) const;
        void Fields(FieldList& f);
    };
    struct Way {
        Ref<Node> button;
        const MapButton* to;
    };
    std::vector<Bar> bars;
    std::vector<Way> ways;
    bool hidden = false;
    bool putAway = false;  // by HidenNav
};
