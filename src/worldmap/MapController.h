// The bars of buttons along the edges of a map. They slide out while a screen is open and return when it has
// closed, without any help from the screen. MapButtons.cpp defines what the buttons do.
#pragma once
#include <vector>

#include "platform/motion/Tween.h"
#include "state/Singleton.h"

struct MapButton;

class MapController : public MonoSingleton<MapController> {
  public:
    void HidenNav();  // keeps the bars hidden until ShowNav
    void ShowNav();

    void Fields(FieldList& f) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;

  private:
    void BindButtons();
    void ShowButtons();  // shows the available buttons, and badges where something is waiting
    void AnimateNewButtons();
    void UpdateBars();
    void Slide(bool out);

    struct Bar {
        Ref<Node> node;
        Vec2 away;    // offset that takes it out of sight
        Vec2 rest{};  // position on a canvas of 1280 x 720; on a larger one, the bar keeps to its edge
        Tween slide{};
        Vec2 Position(bool isHidden) const;
        void Fields(FieldList& f);
    };
    struct BoundButton {
        Ref<Node> node;
        const MapButton* row;  // in the table of MapButtons.cpp
    };
    std::vector<Bar> bars;
    std::vector<BoundButton> buttons;
    bool areBarsHidden = false;
    bool mustStayHidden = false;  // from HidenNav to ShowNav
};
