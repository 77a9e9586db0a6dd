// The bars of buttons along the edges of a map or the resort. They slide out of view while a screen is open and
// return when it has closed; the screens needn't do anything for that. MapButtons.cpp defines what most buttons do.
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
    void UpdateBars();  // called regularly: slides the bars if needed, and keeps them at the edges of the window
    void SlideBars(bool shouldHide);

    struct Bar {
        Ref<Node> node;
        // Moves the bar out of view. Its direction also tells Position() at which edge of the window the bar is.
        Vec2 hiddenOffset;
        Vec2 visiblePosition{};  // on a canvas of 1280 x 720
        Tween slide{};
        Vec2 Position(bool isHidden) const;
        void Fields(FieldList& f);
    };
    struct BoundButton {
        Ref<Node> node;
        const MapButton* row;  // of the table in MapButtons.cpp
    };
    std::vector<Bar> bars;
    std::vector<BoundButton> buttons;
    bool areBarsHidden = false;
    bool mustStayHidden = false;  // from HidenNav to ShowNav
};
