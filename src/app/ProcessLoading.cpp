#include "app/ProcessLoading.h"

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "app/AudioManage.h"
#include "app/Packs.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/sound/Sound.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/TouchTarget.h"
#include "state/AppHooks.h"
#include "state/EventDispatcher.h"
#include "state/NotificationCenter.h"

REGISTER_COMPONENT(ProcessLoading);

namespace {
constexpr float FadeInSeconds = 0.25f, FadeOutSeconds = 0.35f;
constexpr float FillSeconds = 1;  // to fill the rest of the bar when the scene is loaded
constexpr Vec2 LogoOffset{0, 540}, ChefOffset{-1000, 0};  // off the screen
constexpr float BarBeforeLoading = 0.25f;                 // the bar stops here until the scene is loaded
// To fill the bar up to BarBeforeLoading while the title screen checks for updates, so that it doesn't look frozen.
constexpr float SlowFillSeconds = 20;
constexpr float UnitsPerTurn = 200;  // canvas units for one turn of the donut at the end of the bar

// Makes the node appear by growing to its normal size.
void PopUp(Node& node, float delay) {
    Vec2 rest = node.scale;
    node.scale = {0, 0};
    Animate(node).ScaleTo(rest).Over(0.4f).Delay(delay).Ease(Ease::OutBack).RealTime();
}
}  // namespace

Ref<ProcessLoading> ProcessLoading::Instance() {
    for (Node* tree : {&TheStage().Root(), &TheStage().Persistent()})
        for (auto* screen : tree->GetAllActive<ProcessLoading>())
            if (screen->state != State::Leaving) return screen;
    return {};
}

bool ProcessLoading::IsLoading() {
    auto screen = Instance();
    return screen && screen->state != State::Waiting;
}

bool ProcessLoading::StartLoading(int nextScene, float delay) {
    auto screen = Instance();
    bool isBusy = screen && screen->state == State::Loading;
    if (isBusy || !Packs::Mount(Packs::NameForScene(nextScene))) return false;
    if (!screen) screen = TheStage().Spawn("loading", TheStage().Persistent()).Get<ProcessLoading>();
    screen->node().KeepBetweenScenes();
    screen->state = State::Loading;
    screen->sceneToOpen = nextScene;
    screen->ShowBar();
    screen->Run(screen->SwitchScene(nextScene, delay));
    return true;
}

// The conditions for Until() are variables, because g++ 12 would free a captured shared_ptr twice (see Task.h).
Task ProcessLoading::SwitchScene(int nextScene, float delay) {
    FillBar(BarBeforeLoading, delay);
    const double earliestOpening = TheStage().realTime + static_cast<double>(delay);
    std::function<bool()> isCovering = [this] { return node().opacity == 1; };
    co_await Until(isCovering);
    std::shared_ptr<SceneLoading> loading;
    Stage::CallAndLogErrors(this, [&] { loading = TheStage().Load(nextScene); });
    if (!loading) {  // there is no such scene
        TheStage().Root().opacity = 1;
        co_return FadeOut();
    }
    loading->mayOpen = false;
    TheStage().Root().opacity = 0;  // it is covered, and pictures that aren't drawn can be freed
    // A progress of 0.9 means that the scene is loaded but not open yet.
    std::function<bool()> isReady = [loading, earliestOpening] {
        return loading->failed || (loading->progress >= 0.9f && TheStage().realTime >= earliestOpening);
    };
    co_await Until(isReady);
    if (loading->failed) {
        TheStage().Root().opacity = 1;
        Packs::Uninstall(Packs::NameForScene(nextScene));  // an outdated pack may lack pictures
        FadeOut();
        NotificationCenter.PostNotification("SceneFailed");
        co_return;
    }

    FillBar(1, FillSeconds);
    if (!fadesIn) SlideLogoAndChefOut();  // on the title screen
    TheSound().StopMusic();               // fades out while the bar fills
    co_await RealSeconds(FillSeconds);
    SetProcess(1);
    node().layer = Layer::Top;  // the title screen had to stay below its popups until now
    std::function<bool()> isVisible = [] { return !AppHooks.IsAdActive(); };
    co_await Until(isVisible);
    AudioManage::PlayAllAudio();  // only unmutes the sound
    loading->mayOpen = true;
    std::function<bool()> isOpen = [loading] { return loading->done; };
    co_await Until(isOpen);
    state = State::Opened;
    EventDispatcher.Dispatch(EventName::SwitchScene);
    TheStage().Root().opacity = 0;  // until the pictures that the scene added in its start hooks are loaded
    // Preload() returns the fraction that is loaded.
    std::function<bool()> isPrepared = [this] {
        return state != State::Opened || TheStage().Preload(TheStage().Root()) >= 1;
    };
    co_await Until(isPrepared);
    if (state != State::Opened) co_return;  // the new scene is already loading another one
    TheStage().Root().opacity = 1;
    FadeOut();
}

void ProcessLoading::FillBar(float to, float seconds) {
    float from = barLoading ? barLoading->Value() : 0;
    StopTweens(node(), "fill");
    Animate(node())
        .Value(from, to, [this](float fraction) { SetProcess(fraction); })
        .Over(seconds)
        .RealTime()
        .Named("fill");
}

void ProcessLoading::ShowBar() {
    if (!barLoading || barLoading->node().IsSelfActive()) return;
    barLoading->node().SetActive(true);
    PopUp(barLoading->node(), fadesIn ? 0.7f : 0);
    FillBar(BarBeforeLoading, SlowFillSeconds);
}

void ProcessLoading::FadeOut() {
    state = State::Leaving;
    node().Add<TouchGroup>().ignoresTouch = true;  // taps already reach the scene below
    Animate(node()).FadeAllTo(0).Over(FadeOutSeconds).RealTime().Then([this] { node().Remove(); });
}

// The title screen doesn't fade in. Instead, its logo and the chef slide in, and later out again.
void ProcessLoading::SlideLogoAndChefIn() {
    for (auto [element, offset] : {std::pair{logo, LogoOffset}, {rectCharacter, ChefOffset}}) {
        if (!element) continue;
        Vec2 rest = element->position;
        element->position += offset;
        Animate(*element).MoveTo(rest).Over(0.9f).Delay(0.2f).Ease(Ease::OutBack).RealTime();
    }
}

void ProcessLoading::SlideLogoAndChefOut() {
    for (auto [element, offset] : {std::pair{logo, LogoOffset}, {rectCharacter, ChefOffset}})
        if (element) Animate(*element).MoveBy(offset).Over(0.8f).Delay(0.2f).Ease(Ease::InBack).RealTime();
}

void ProcessLoading::SetProcess(float fraction) {
    if (barLoading) {
        barLoading->SetValue(fraction);
        if (barLoading->tip)
            barLoading->tip->rotation = -360 * barLoading->node().size.x * fraction / UnitsPerTurn;
    }
    if (txtProgress) txtProgress->SetText(std::to_string(static_cast<int>(fraction * 100)) + "%");
}

void ProcessLoading::Fields(FieldList& f) {
    f("barLoading", barLoading);
    f("txtProgress", txtProgress);
    f("logo", logo);
    f("rectCharacter", rectCharacter);
    f("fadesIn", fadesIn);
}

void ProcessLoading::OnCreate() {
    node().Add<Blocker>();
    SetProcess(0);
}

void ProcessLoading::OnEnable() {
    if (!fadesIn) return SlideLogoAndChefIn();
    After(RealSeconds(0.5f), "sound", [] { AudioManage::PlayLoadingSound(); });
    node().opacity = 0;
    Run(FadeIn());
}

// Loads its pictures before it appears, because loading them later would freeze the scene below for a moment.
Task ProcessLoading::FadeIn() {
    std::function<bool()> isReady = [this] { return TheStage().Preload(node()) >= 1; };
    co_await Until(isReady);
    Animate(node()).FadeAllTo(1).Over(FadeInSeconds).RealTime();
    if (rectCharacter) {
        const float restX = rectCharacter->position.x;
        rectCharacter->position.x -= 500;
        Animate(*rectCharacter).MoveToX(restX).Over(0.9f).Ease(Ease::OutBack).RealTime();
    }
    if (logo) PopUp(*logo, 0.4f);
}
