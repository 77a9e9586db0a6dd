// A row in the list of jobs: what has to be done, what it costs, and the button that does it.
#pragma once
#include "platform/scene/Component.h"
#include "resort/Island.h"

class MissionItem : public Component {
  public:
    int Number() const { return id; }
    void Fill(const Decoration& piece);
    void OnClick();

    float PlayPayment(Vec2 purse);  // animates a card flying here, if it costs any, and the row vanishing; returns the seconds

    void Fields(FieldList& f) override;

  private:
    Task Go(Vec2 purse);
    void FlyCard(Vec2 purse);

    int id = 0, pearl = 0;
};
