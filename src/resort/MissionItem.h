// A row of the list of jobs: what is to be done, what it costs, and the button that does it.
#pragma once
#include "platform/scene/Component.h"
#include "resort/Island.h"

class MissionItem : public Component {
  public:
    int Number() const { return id; }
    void Fill(const Decoration& piece);
    void OnClick();

    float PayWith(Vec2 purse);  // a card flies here, if it costs any, and the row goes; tells how many seconds that takes

    void Fields(FieldList& f) override;

  private:
    Task Go(Vec2 purse);
    void FlyCard(Vec2 purse);

    int id = 0, pearl = 0;
};
