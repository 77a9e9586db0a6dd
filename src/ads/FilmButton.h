// A button that plays an ad at once and gives its reward: "FilmButton": "shop-gems". FilmGift.cpp defines the rewards.
#pragma once
#include "platform/scene/Component.h"

class FilmButton : public Component {
  public:
    std::string offer;

    void Fields(FieldList& f) override;
    void OnCreate() override;
};
