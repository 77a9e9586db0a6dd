#include "app/ProcessLoading.h"

#include "app/AudioManage.h"
#include "app/Packs.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/sound/Sound.h"
#include "platform/widgets/ProgressBar.h"
#include "platform/widgets/Text.h"
#include "platform/widgets/Touch.h"
#include "state/EventDispatcher.h"
#include "state/NotificationCenter.h"
#include "state/Outside.h"

REGISTER_COMPONENT(ProcessLoading);

namespace {
constexpr float Covers = 0.25f, Leaves = 0.35f;  // seconds
constexpr float FillsIn = 1;
constexpr Vec2 LogoFrom{0, 420}, ChefFrom{-1000, 0};  // off the screen
constexpr float BeforeTheLoad = 0.25f;                // how full the bar is before the scene loads
constexpr float Creeps = 20;  // seconds; the bar keeps creeping on, so that the game doesn't look frozen
constexpr float RollsOnceIn = 200;  // canvas units for one turn of the donut at the end of the bar

void PopUp(Node& node, float after) {
    Vec2 rest = node.scale;
    node.scale = {0, 0};
    Animate(node).ScaleTo(rest).Over(0.4f).Delay(after).Ease(Ease::OutBack).RealTime();
}
}  // namespace

Ref<ProcessLoading> ProcessLoading::Instance() {
    for (Node* tree : {&TheStage().Root(), &TheStage().Persistent()})
        for (auto* one : tree->GetAll<ProcessLoading>(false))
            if (one->state != State::Leaves) return one;
    return {};
}

bool ProcessLoading::IsLoading() {
    auto screen = Instance();
    return screen && screen->state != State::Waits;
}

bool ProcessLoading::StartLoading(int nextScene, float delay) {
    auto screen = Instance();
    bool isBusy = screen && screen->state == State::Loads;
    if (isBusy || !Packs::Open(Packs::OfScene(nextScene))) return false;
    if (!screen) screen = TheStage().Spawn("loading", TheStage().Persistent()).Get<ProcessLoading>();
    screen->node().KeepBetweenScenes();
    screen->state = State::Loads;
    screen->next = nextScene;
    screen->ShowBar();
    screen->Run(screen->Switch(nextScene, delay));
    return true;
}

Task ProcessLoading::Switch(int nextScene, float delay) {
    Fill(BeforeTheLoad, delay);
    const double waitsUntil = TheStage().realTime + static_cast<double>(delay);
    std::function<bool()> covers = [this] { return node().opacity == 1; };
    co_await Until(covers);
    std::shared_ptr<SceneLoading> coming;
    Stage::Guard(this, [&] { coming = TheStage().Load(nextScene); });
    if (!coming) {  // there is no such scene
        TheStage().Root().opacity = 1;
        co_return Leave();
    }
    coming->mayOpen = false;
    TheStage().Root().opacity = 0;  // it is covered, and its pictures make room for those of the next scene
    std::function<bool()> isReady = [coming, waitsUntil] {
        return coming->failed || (coming->progress >= 0.9f && TheStage().realTime >= waitsUntil);
    };
    co_await Until(isReady);
    if (coming->failed) {
        TheStage().Root().opacity = 1;
        Packs::Forget(Packs::OfScene(nextScene));  // an outdated pack may lack what the scene shows
        Leave();
        NotificationCenter.PostNotification("SceneFailed");
        co_return;
    }

    Fill(1, FillsIn);
    if (!slidesIn) SlideOut();
    TheSound().StopMusic();  // fades out meanwhile
    co_await RealSeconds(FillsIn);
    SetProcess(1);
    node().layer = Layer::Top;  // until now the title was below its own popups
    std::function<bool()> isSeen = [] { return !Outside.IsFilmPlaying(); };
    co_await Until(isSeen);
    AudioManage::PlayAllAudio();
    coming->mayOpen = true;
    std::function<bool()> isOpen = [coming] { return coming->done; };
    co_await Until(isOpen);
    state = State::Opened;
    EventDispatcher.Dispatch(EventName::SwitchScene);
    TheStage().Root().opacity = 0;  // hidden until the pictures that its start added are loaded
    std::function<bool()> isWhole = [this] {
        return state != State::Opened || TheStage().Prepare(TheStage().Root()) >= 1;
    };
    co_await Until(isWhole);
    if (state != State::Opened) co_return;  // the scene has already started loading another one
    TheStage().Root().opacity = 1;
    Leave();
}

void ProcessLoading::Fill(float to, float seconds) {
    float from = barLoading ? barLoading->Value() : 0;
    StopTweens(node(), "fill");
    Animate(node())
        .Value(from, to, [this](float part) { SetProcess(part); })
        .Over(seconds)
        .RealTime()
        .Named("fill");
}

void ProcessLoading::ShowBar() {
    if (!barLoading || barLoading->node().IsSwitchedOn()) return;
    barLoading->node().SetActive(true);
    PopUp(barLoading->node(), slidesIn ? 0.7f : 0);
    Fill(BeforeTheLoad, Creeps);
}

void ProcessLoading::Leave() {
    state = State::Leaves;
    node().Add<TouchGroup>().deaf = true;
    Animate(node()).FadeAllTo(0).Over(Leaves).RealTime().Then([this] { node().Remove(); });
}

// The title is there from the start; only its logo and the chef slide in and out.
void ProcessLoading::SlideIn() {
    for (auto [part, from] : {std::pair{logo, LogoFrom}, {rectCharacter, ChefFrom}}) {
        if (!part) continue;
        Vec2 rest = part->at;
        part->at += from;
        Animate(*part).MoveTo(rest).Over(0.9f).Delay(0.2f).Ease(Ease::OutBack).RealTime();
    }
}

void ProcessLoading::SlideOut() {
    for (auto [part, to] : {std::pair{logo, LogoFrom}, {rectCharacter, ChefFrom}})
        if (part) Animate(*part).MoveBy(to).Over(0.8f).Delay(0.2f).Ease(Ease::InBack).RealTime();
}

void ProcessLoading::SetProcess(float part) {
    if (barLoading) {
        barLoading->Set(part);
        if (barLoading->tip)
            barLoading->tip->rotation = -360 * barLoading->node().size.x * part / RollsOnceIn;
    }
    if (txtProgress) txtProgress->Say(std::to_string(static_cast<int>(part * 100)) + "%");
}

void ProcessLoading::Fields(FieldList& f) {
    f("barLoading", barLoading);
    f("txtProgress", txtProgress);
    f("logo", logo);
    f("rectCharacter", rectCharacter);
    f("slidesIn", slidesIn);
}

void ProcessLoading::OnCreate() {
    node().Add<Blocker>();
    SetProcess(0);
}

void ProcessLoading::OnEnable() {
    if (!slidesIn) return SlideIn();
    After(
        0.5f, "sound", [] { AudioManage::PlayLoadingSound(); }, Time::Real);
    node().opacity = 0;
    Run(ComeIn());
}

// Waits for its pictures before it shows, because loading them later would freeze the scene below.
Task ProcessLoading::ComeIn() {
    std::function<bool()> isReady = [this] { return TheStage().Prepare(node()) >= 1; };
    co_await Until(isReady);
    Animate(node()).FadeAllTo(1).Over(Covers).RealTime();
    if (rectCharacter) {
        Vec2 rest = rectCharacter->at;
        rectCharacter->at.x -= 500;
        Animate(*rectCharacter).MoveTo(rest).Over(0.9f).Ease(Ease::OutBack).RealTime();
    }
    if (logo) PopUp(*logo, 0.4f);
}
