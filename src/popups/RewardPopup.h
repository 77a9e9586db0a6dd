// Shows the player a reward: a gift box opens, and its contents fly to the wallet and are granted. The caller
// has already stored the reward as pending, in the same write as the progress that earned it:
//
//     PendingRewards pending;
//     Storage().Batch([&] {
//         UserDataUtils::SetString("isSubscriber", "OK");
//         pending.Add(reward);
//     });
//     RewardPopup::Open(reward, std::move(pending)).onClosed = [this] { ShowNextOffer(); };
//
// Without `pending`, it only shows a reward that has already been granted. All pending rewards are granted by the
// time the popup closes, however it closes.
#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "app/PendingRewards.h"
#include "popups/UIPopup.h"

class RewardPopup : public UIPopup {
  public:
    static RewardPopup& Open(const Reward& reward, PendingRewards pending = {},
                             std::string_view titleTextKey = "RewardTitle");

    // Shows a second button, "x2", that works once. `onClick` should play an ad, then call Add() with the same
    // reward again.
    void ShowDoubleButton(std::function<void()> onClick);
    void Add(const Reward& more, PendingRewards pending = {});  // adds to what this popup shows and grants

    // The action of the button "Collect": the reward flies to the wallets and is granted, then the popup closes.
    void Collect();

    void Fields(FieldList& f) override;
    void ShowPopup(std::function<void()> callBack = {}) override;
    // Texts and buttons of other popups would show through between the rays of light.
    bool HidesPopupsBelow() const override { return true; }

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void ShowAmounts();
    void FillBoxWithBoosters(bool areAlone);
    Task Unwrap();  // plays the animation of the gift box
    Task Claim();   // the animated part of Collect
    void ClickDouble();

    Reward reward;                           // the sum of everything added
    std::vector<PendingRewards> allPending;  // each grants its rewards when it is destroyed
    std::function<void()> onDouble;
    bool isCollecting = false;
};
