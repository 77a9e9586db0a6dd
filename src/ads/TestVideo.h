// The ad of the test network, which stands in for a real one: a popup with a countdown of five seconds. Closing
// it earlier gives no reward. The result is reported without waiting for the closing animation, so that the
// reward can't be lost during it.
#pragma once
#include <functional>
#include <memory>

#include "platform/services/AdNetwork.h"
#include "popups/UIPopup.h"

class TestVideo : public UIPopup {
  public:
    static void Play(AdFormat format, std::function<void(AdResult result)> onClosing);
    void Collect();  // does nothing before the countdown is over
    void Close();    // once the countdown is over, the ad counts as watched, as with Collect()

    void Fields(FieldList& f) override;

  protected:
    void OnShow() override;

  private:
    void ShowTimeLeft(float fraction);
    void CloseAndReport();

    std::function<void(AdResult)> onClosing;
    bool isCountdownOver = false;
};

std::unique_ptr<AdNetwork> MakeTestAdNetwork();
