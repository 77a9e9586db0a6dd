// Every gift of the game is handed over here: the box opens, what is in it shows, flies to the wallet and is paid. Who
// gives it has written it down before, with the marks that belong to it:
//
//     OwedPrizes owed;
//     Store().Batch([&] { UserDataUtils::SetString("isSubscriber", "OK"), owed.Owe(prize); });
//     RewardPopup::Open(prize, std::move(owed)).onClosed = [this] { GoOn(); };
//
// Without `owed` it only shows what is paid already. However it is closed, all of it is paid by then.
#pragma once
#include "app/OwedPrizes.h"
#include "popups/UIPopup.h"

class RewardPopup : public UIPopup {
  public:
    static RewardPopup& Open(const Prize& prize, OwedPrizes owed = {}, std::string_view title = "RewardTitle");

    // A second button, "x2", that can be tapped once: `clicked` plays a film, and what that brings comes on top by Add.
    void OfferMore(std::function<void()> clicked);
    void Add(const Prize& more, OwedPrizes owed = {});

    void Collect();

    void Fields(FieldList& f) override;
    void ShowPopup(std::function<void()> callBack = {}) override;
    bool StandsAlone() const override { return true; }  // words and buttons would stand between its rays

  protected:
    void OnShow() override;
    void OnClose() override;

  private:
    void ShowAmounts();
    void FillWithHelpers();
    Task Unwrap();
    Task Claim();
    void ClickMore();

    Prize prize;
    std::vector<OwedPrizes> allOwed;
    std::function<void()> onMore;
    bool collects = false;
};
