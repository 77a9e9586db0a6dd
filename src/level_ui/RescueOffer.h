// Offers a booster to continue a level that would otherwise be lost: more time, more guests, or a second chance
// after a broken rule. The player uses a booster they have or buys one. If they close the offer, the level is lost.
#pragma once
#include <span>
#include <string_view>

#include "level_ui/BoosterOffer.h"

enum class Rescue { MoreTime, MoreGuests, SecondChance };
std::span<const std::string_view> NamesOf(Rescue);  // the names in scene files

class RescueOffer : public BoosterOffer {
  public:
    Rescue rescue = Rescue::MoreTime;  // set by the scene file

    void OnClickUseBoostItem();  // uses a booster that the player has
    void Quit();                 // closes the offer and loses the level
    bool HasJustOpened() const;  // or is on top again; the player may not have read it yet
    void OnUncovered() override;

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;
    void OnClose() override { HighlightGoal(false); }
    const Booster& OfferedBooster() const override;
    PurchaseReason AnalyticsReason() const override;
    void UseBooster() override;

  private:
    void ShowButtons();                 // shows the button for using a booster, or the buttons for buying one
    void ExplainLoss();                 // says what happened, or how much is missing
    void MarkTutorialFinished() const;  // the tutorial about the offered booster, if there is one
    void HighlightGoal(bool isHighlighted) const;
    void ExtendLevel() const;  // adds time or guests
    void RepairBrokenRule() const;

    double openedAt = 0;  // in real time
};
