// Offers a booster that saves a level that is about to be lost: more time, more guests, or a second chance
// after a broken rule. The player uses one from stock or buys one. Closing the offer loses the level.
#pragma once
#include "level_ui/BoosterOffer.h"

enum class Rescue { MoreTime, MoreGuests, SecondChance };
std::span<const std::string_view> NamesOf(Rescue);

class RescueOffer : public BoosterOffer {
  public:
    Rescue rescue = Rescue::MoreTime;

    void OnClickUseBoostItem();
    void Quit();
    bool HasJustOpened() const;  // the player can't have read it yet
    void OnUncovered() override { ShowStock(); }

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override { HighlightGoal(false); }
    const Booster& Kind() const override;
    PurchaseReason Reason() const override;
    void Use() override;

  private:
    void ShowStock();
    void ShowReason();
    void MarkTutorialFinished() const;
    void HighlightGoal(bool isHighlighted) const;
    void ContinueShift() const;
    void RepairBrokenRule() const;

    double openedAt = 0;
};
