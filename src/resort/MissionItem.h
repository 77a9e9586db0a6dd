// A row in the list of jobs: its text, its price in cards, and a button to do it.
#pragma once
#include "platform/scene/Component.h"
#include "resort/Island.h"

class MissionItem : public Component {
  public:
    int JobNumber() const { return id; }  // also the number of the piece that the job rebuilds
    void Fill(const ResortPiece& piece);
    void OnClick();

    // Animates the payment and returns its duration in seconds. Unless the job is free, a card flies to this row
    // from `cardsPosition`, the canvas position of the player's card count. Then the row vanishes.
    float PlayPayment(Vec2 cardsPosition);

    void Fields(FieldList& f) override;

  private:
    Task ShowPayment(Vec2 cardsPosition);  // the steps of PlayPayment
    void FlyCard(Vec2 cardsPosition);

    int id = 0, pearl = 0;  // pearl: the price in cards
};
