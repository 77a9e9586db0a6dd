// A row in the list of jobs: what the job is, how many cards it costs, and the button that does it.
#pragma once
#include "platform/scene/Component.h"
#include "resort/Island.h"

class MissionItem : public Component {
  public:
    int JobNumber() const { return id; }  // also the number of the piece that the job rebuilds
    void Fill(const ResortPiece& piece);
    void OnClick();

    // Animates the payment: a card flies here from the given position on the canvas, unless the job is free, and
    // the row vanishes. Returns how many seconds that takes.
    float PlayPayment(Vec2 cardsPosition);

    void Fields(FieldList& f) override;

  private:
    Task ShowPayment(Vec2 cardsPosition);
    void FlyCard(Vec2 cardsPosition);

    int id = 0, pearl = 0;  // pearl: how many cards it costs
};
