// A row in the list of jobs: what the job is, how many cards it costs, and the button that does it.
#pragma once
#include "platform/scene/Component.h"
#include "resort/Island.h"

class MissionItem : public Component {
  public:
    int Number() const { return id; }
    void Fill(const ResortPiece& piece);
    void OnClick();

    // A card flies here from the wallet, unless the job is free, and the row vanishes. Returns how many
    // seconds that takes.
    float PlayPayment(Vec2 walletPosition);

    void Fields(FieldList& f) override;

  private:
    Task ShowPayment(Vec2 walletPosition);
    void FlyCard(Vec2 walletPosition);

    int id = 0, pearl = 0;  // pearl: how many cards it costs
};
