// The ad of the test network: a card with a countdown of five seconds. Closing it early gives no reward. The end is reported
// when the finger lifts, so that the reward can't be lost while the card is still closing.
#pragma once
#include "platform/services/AdNetwork.h"
#include "popups/UIPopup.h"

class TestVideo : public UIPopup {
  public:
    static void Play(AdFormat format, std::function<void(bool watched)> closed);
    void Collect();
    void Close();

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowLeft(float fraction);
    void End();

    std::function<void(bool)> closed;
    bool isOver = false;
};

std::unique_ptr<AdNetwork> MakeTestNetwork();
