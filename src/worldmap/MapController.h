// The bars around a map. They slide out while a screen covers it and return by themselves when it has gone;
// no screen has to ask for it. MapButtons.cpp defines what their buttons do.
#pragma once
#include <vector>

#include "platform/motion/Tween.h"
#include "state/Singleton.h"

struct MapButton;

class MapController : public MonoSingleton<MapController> {
  public:
    void HidenNav();  // lasts until ShowNav, whatever opens and closes meanwhile
    void ShowNav();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void BindButtons();
    void ShowButtons();  // shows the available buttons, and the dots where something is waiting
    void BringInNew();   // animates buttons that the player sees for the first time
    void UpdateBars();
    void Slide(bool out);

    struct Bar {
        Ref<Node> bar;
        Vec2 away;    // offset that takes it out of sight
        Vec2 rest{};  // on the smallest screen; on larger ones it stays at the edge it slides out over
        Tween slide{};
        Vec2 Position(bool hidden) const;
        void Fields(FieldList& f);
    };
    struct ButtonLink {
        Ref<Node> button;
        const MapButton* to;
    };
    std::vector<Bar> bars;
    std::vector<ButtonLink> links;
    bool hidden = false;
    bool putAway = false;  // by HidenNav
};
