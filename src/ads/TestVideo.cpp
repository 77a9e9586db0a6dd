#include "ads/TestVideo.h"

#include <array>

#include "app/AudioManage.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "popups/Parts.h"
#include "state/Outside.h"

REGISTER_COMPONENT(TestVideo);

namespace {
constexpr float Length = 5;             // seconds
constexpr int OverAll = 1'000'000'000;  // above the curtain and lessons, which share the top layer

class TestNetwork : public AdNetwork {
  public:
    void Load(Film film, std::function<void(bool)> answer) override {
        TheStage().AtStepEnd([loaded = ready, film, answer = std::move(answer)] {
            bool came = (*loaded)[static_cast<size_t>(film)] = Outside.HasInternet();
            answer(came);
        });
    }
    bool IsReady(Film film) const override { return (*ready)[static_cast<size_t>(film)]; }
    void Show(Film film, std::function<void(bool)> closed) override {
        (*ready)[static_cast<size_t>(film)] = false;
        TestVideo::Play(film, std::move(closed));
    }

  private:
    std::shared_ptr<std::array<bool, 2>> ready = std::make_shared<std::array<bool, 2>>();  // by kind of ad
};
}  // namespace

std::unique_ptr<AdNetwork> MakeTestNetwork() { return std::make_unique<TestNetwork>(); }

void TestVideo::Play(Film film, std::function<void(bool)> closed) {
    auto& video = *OpenPopup<TestVideo>("test-video");
    video.closed = std::move(closed);
    if (film == Film::BetweenLevels) SayTerm(video, "text-Collect", "LetGo");
    video.node().KeepBetweenScenes();
    video.node().layer = Layer::Top;
    video.node().order = OverAll;
}

void TestVideo::OnShow() {
    ShowLeft(1);
    Animate(Part(*this, "countdown"))
        .Value(1, 0, [this](float part) { ShowLeft(part); })
        .Over(Length)
        .Ease(Ease::Linear)
        .RealTime()
        .Then([this] {
            isOver = true;
            ShowPicture(*this, "button-collect", "ui/button-green");
            Part(*this, "text-Collect").Get<Text>()->outline = Color::Hex("#2f6d10");
        });
}

void TestVideo::ShowLeft(float part) {
    Part(*this, "countdown").Get<ProgressBar>()->Set(part);
    Say(*this, "seconds", static_cast<int>(std::ceil(part * Length)));
}

void TestVideo::Collect() {
    if (isOver) End();
}
void TestVideo::Close() { End(); }

void TestVideo::End() {
    if (IsClosing()) return;
    AudioManage::PlayButtonNormalClick();
    HidePopup();
    if (auto tell = std::exchange(closed, {})) tell(isOver);
}

void TestVideo::Fields(FieldList& f) {
    UIPopup::Fields(f);
    f.Action("Collect", &TestVideo::Collect);
    f.Action("Close", &TestVideo::Close);
}
