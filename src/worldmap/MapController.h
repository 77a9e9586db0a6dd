// The bars around a map. They leave the screen while something covers it and come back when it has gone, by themselves:
// no screen has to ask for it.
#pragma once
#include <vector>

#include "state/Singleton.h"

class MapController : public MonoSingleton<MapController> {
  public:
    void HidenNav();
    void ShowNav();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;

  private:
    void Look();
    void Slide(bool out);
    bool LeadsSomewhere(const Node& bar) const;

    struct Bar {
        Ref<Node> bar;
        Vec2 away;    // how far it goes to be out of sight
        Vec2 rest{};  // on the smallest screen; on larger ones it keeps to the edge it leaves over
        Vec2 Place(bool hidden) const;
        void Fields(FieldList& f);
    };
    struct Way {  // a button and the screen it opens
        Ref<Node> button;
        std::string screen;
        void Fields(FieldList& f);
    };
    std::vector<Bar> bars;
    std::vector<Way> buttons;
    bool hidden = false;
};
