/*
 * Plays a pretend ad behind the AdNetwork interface. Load() marks a format as ready if there is
 * internet, and Show() uses up that mark and hands the caller's callback to the popup. The end of
 * the countdown sets isCountdownOver, and both buttons lead to CloseAndReport(), which turns this
 * flag into the result.
 */
#include "ads/TestVideo.h"

#include <array>
#include <cmath>
#include <utility>

#include "app/AudioManage.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "state/AppHooks.h"

REGISTER_COMPONENT(TestVideo);

namespace {
constexpr float AdSeconds = 5;
constexpr int TopOrder = 1'000'000'000;  // above the loading screen and tutorials, which share the top layer

class TestNetwork : public AdNetwork {
  public:
    void Load(AdFormat format, std::function<void(bool loaded)> onLoaded) override {
        // The answer is put off to the end of the step, so a caller can finish its own work first.
        // The lambda copies the shared pointer instead of using `this`.
        TheStage().AtStepEnd([readyFormats = ready, format, onLoaded = std::move(onLoaded)] {
            const bool isLoaded = AppHooks.HasInternet();
            (*readyFormats)[static_cast<size_t>(format)] = isLoaded;
            // Called after the flag is written, so a callback that asks IsReady() gets the new
            // state.
            onLoaded(isLoaded);
        });
    }
    bool IsReady(AdFormat format) const override { return (*ready)[static_cast<size_t>(format)]; }
    // One load is good for one showing: the flag is cleared before the popup opens, and IsReady()
    // stays false until another load succeeds. Show() itself doesn't check the flag.
    void Show(AdFormat format, std::function<void(AdResult result)> onClosing) override {
        (*ready)[static_cast<size_t>(format)] = false;
        TestVideo::Play(format, std::move(onClosing));
    }

  private:
    // Whether an ad is loaded, by AdFormat. Shared with the callbacks of Load(), which may outlive this object.
    std::shared_ptr<std::array<bool, 2>> ready = std::make_shared<std::array<bool, 2>>();
};
}  // namespace

std::unique_ptr<AdNetwork> MakeTestAdNetwork() { return std::make_unique<TestNetwork>(); }

void TestVideo::Play(AdFormat format, std::function<void(AdResult result)> onClosing) {
    auto& ad = *OpenPopup<TestVideo>("test-video");
    ad.onClosing = std::move(onClosing);
    // "Let's go!" in place of "Collect", because an interstitial gives no reward.
    if (format == AdFormat::Interstitial) SetTextKey(ad, "text-Collect", "LetGo");
    ad.node().KeepBetweenScenes();  // the ad plays on if the next scene opens behind it
    ad.node().layer = Layer::Top;
    ad.node().order = TopOrder;
}

void TestVideo::OnShow() {
    ShowTimeLeft(1);
    Animate(Part(*this, "countdown"))
        .Value(1, 0, [this](float fraction) { ShowTimeLeft(fraction); })
        .Over(AdSeconds)
        .Ease(Ease::Linear)
        .RealTime()
        .Then([this] {
            // From now on Collect() works, and Close() reports Watched instead of ClosedEarly.
            isCountdownOver = true;
            ShowPicture(*this, "button-collect", "ui/button-green");
            Part(*this, "text-Collect").Get<Text>()->outline = Color::FromHex("#2f6d10");
        });
}

void TestVideo::ShowTimeLeft(float fraction) {
    Part(*this, "countdown").Get<ProgressBar>()->SetValue(fraction);
    // Rounded up, so that 0 appears only at the very end: a fraction of 0.5 means 2.5 seconds and
    // shows 3.
    SetText(*this, "seconds", static_cast<int>(std::ceil(fraction * AdSeconds)));
}

void TestVideo::Collect() {
    if (isCountdownOver) CloseAndReport();
}
void TestVideo::Close() { CloseAndReport(); }

void TestVideo::CloseAndReport() {
    // A second tap while the popup is closing makes no sound and reports nothing.
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    HidePopup();
    // The callback is taken out of the member before it runs, so it can't be called twice, even if
    // it leads back here.
    if (auto callback = std::exchange(onClosing, {}))
        callback(isCountdownOver ? AdResult::Watched : AdResult::ClosedEarly);
}

void TestVideo::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Collect", &TestVideo::Collect);
    f.Action("Close", &TestVideo::Close);
}
