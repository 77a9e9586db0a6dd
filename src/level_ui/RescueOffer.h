// Offers to save a level that is about to be lost: with more time, with more guests, or by forgiving the
// broken rule. The player uses a booster from stock or buys one. Closing the offer loses the level.
#pragma once
#include "level_ui/BoosterOffer.h"

enum class Rescue { MoreTime, MoreGuests, SecondChance };
std::span<const std::string_view> NamesOf(Rescue);

class RescueOffer : public BoosterOffer {
  public:
    Rescue rescue = Rescue::MoreTime;

    void OnClickUseBoostItem();
    void Quit();
    bool HasJustOpened() const;  // too recently for anyone to have read it
    void OnUncovered() override { ShowStock(); }

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override { LightGoal(false); }
    const Booster& Kind() const override;
    Charge Reason() const override;
    void Use() override;

  private:
    void ShowStock();
    void ShowReason();
    void MarkTutorialLearnt() const;
    void LightGoal(bool lit) const;
    void GoOn() const;
    void Forgive() const;

    double openedAt = 0;
};
