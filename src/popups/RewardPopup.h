// Hands over every gift in the game: a box opens and shows its contents, which then fly to the wallet and are paid. The caller
// has already recorded the reward as owed, in one batch with the keys that belong to it:
//
//     PendingRewards owed;
//     Storage().Batch([&] { UserDataUtils::SetString("isSubscriber", "OK"), owed.Owe(reward); });
//     RewardPopup::Open(reward, std::move(owed)).onClosed = [this] { GoOn(); };
//
// Without `owed` it only shows a reward that is already paid. Everything owed is paid by the time it closes, however it closes.
#pragma once
#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class RewardPopup : public UIPopup {
  public:
    static RewardPopup& Open(const Reward& reward, PendingRewards pending = {},
                             std::string_view title = "RewardTitle");

    // Shows a second button, "x2", that works once: `clicked` plays an ad and adds its reward with Add.
    void OfferMore(std::function<void()> clicked);
    void Add(const Reward& more, PendingRewards pending = {});

    void Collect();

    void Fields(FieldList& f) override;
    void ShowPopup(std::function<void()> callBack = {}) override;
    bool HidesPopupsBelow() const override {
        return true;
    }  // text and buttons below would show between its rays

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void ShowAmounts();
    void FillWithBoosters();
    Task Unwrap();
    Task Claim();
    void ClickMore();

    Reward reward;
    std::vector<PendingRewards> allPending;
    std::function<void()> onMore;
    bool collects = false;
};
