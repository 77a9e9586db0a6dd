#include "platform/scene/Stage.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/scene/SceneLoader.h"
#include "platform/scene/Scheduler.h"

Stage& TheStage() {
    static Stage stage;
    return stage;
}

Stage::Stage()
    : root(std::make_unique<Node>("Scene")),
      persistent(std::make_unique<Node>("Persistent")),
      scheduler(std::make_unique<Scheduler>()) {
    root->activeInTree = persistent->activeInTree = true;
}

Stage::~Stage() = default;

void Stage::LogErrorIn(const Removable* owner, const char* message) {
    std::string source;
    const Node* node = dynamic_cast<const Node*>(owner);
    if (auto* component = dynamic_cast<const Component*>(owner)) {
        node = &component->node();
        source = NameOfType(typeid(*component)) + " of ";
    }
    LogError(source + (node ? node->Path() : "the game") + ": " + message);
}

void Stage::AddScene(int index, std::string name) { sceneList[index] = std::move(name); }

std::shared_ptr<SceneLoading> Stage::Load(int index) {
    sceneList.merge(SceneLoader::SceneList());  // keeps what AddScene has set
    auto found = sceneList.find(index);
    if (found == sceneList.end()) throw std::runtime_error("there is no scene " + std::to_string(index));
    return Load(found->second);
}

std::shared_ptr<SceneLoading> Stage::Load(std::string_view scene) {
    auto loading = std::make_shared<SceneLoading>();
    loading->scene = scene;
    pendingScene = PendingScene{loading, nullptr};
    return loading;
}

void Stage::Open(std::string_view scene) {
    auto tree = SceneLoader::Load(std::string(scene));
    OpenLoaded(std::move(tree), std::string(scene));
}

// Does one part of the work per step, so that the loading screen stays animated.
void Stage::ContinueLoading() {
    constexpr float BuildShare = 0.3f, PreloadShare = 0.6f;  // of the progress; the rest is for opening the scene
    if (!pendingScene) return;
    auto loading = pendingScene->loading;
    if (!pendingScene->tree) {
        CallAndLogErrors(nullptr, [&] { pendingScene->tree = SceneLoader::Load(loading->scene); });
        if (!pendingScene->tree) {  // the scene has an error, which has been logged
            loading->failed = true;
            return pendingScene.reset();
        }
        loading->progress = BuildShare;
        return;
    }
    float readyFraction = Preload(*pendingScene->tree);
    loading->progress = std::max(loading->progress, BuildShare + PreloadShare * readyFraction);
    if (readyFraction < 1 || !loading->mayOpen) return;
    auto tree = std::move(pendingScene->tree);
    OpenLoaded(std::move(tree), loading->scene);
    loading->progress = 1;
    loading->done = true;
}

void Stage::Close() {
    pendingScene.reset();
    root->Deactivate();
    root->MarkTreeRemoved();
    removedNodes.push_back(std::move(root));
    DestroyRemoved();
    root = std::make_unique<Node>("Scene");
    root->activeInTree = true;
    sceneName.clear();
    sceneIndex = -1;
}

void Stage::OpenLoaded(std::unique_ptr<Node> scene, const std::string& name) {
    Close();
    root = std::move(scene);
    root->size = persistent->size = TheDevice().canvasSize;
    sceneName = name;
    sceneList.merge(SceneLoader::SceneList());
    for (auto& [index, listedName] : sceneList)
        if (listedName == name) sceneIndex = index;
    root->Activate();
}

Node& Stage::Spawn(std::string_view templateName, Node& parent) {
    return SceneLoader::Spawn(std::string(templateName), parent);
}

Node* Stage::Find(std::string_view path) const {
    Node* found = root->Find(path);
    return found ? found : persistent->Find(path);
}

void Stage::RunFrame(double realSeconds) {
    constexpr int MaxSteps = 5;  // drops the rest of a very long frame, so that the game doesn't jump ahead
    accumulator = std::min(accumulator + realSeconds, MaxSteps * static_cast<double>(StepSeconds));
    while (accumulator > StepSeconds * 0.999) {  // 0.999 allows for rounding errors
        accumulator -= StepSeconds;
        Step();
    }
}

void Stage::Step() {
    ++stepCount;
    gameTime += static_cast<double>(StepSeconds) * timeScale;
    realTime += StepSeconds;
    // A scene that opens here already runs in this step, so that its layout is complete in its first frame.
    ContinueLoading();
    root->size = persistent->size = TheDevice().canvasSize;

    auto run = [this](Phase phase) {
        auto& calls = phaseCalls[static_cast<size_t>(phase)];
        for (size_t i = 0; i < calls.size(); ++i) CallAndLogErrors(nullptr, calls[i]);
    };
    run(Phase::BeforeUpdates);
    scheduler->Step();
    StartComponents();
    UpdateComponents();
    run(Phase::AfterUpdates);
    for (auto& call : std::exchange(stepEndCalls, {})) CallAndLogErrors(nullptr, call);
    DestroyRemoved();
}

void Stage::StartComponents() {
    for (size_t i = 0; i < componentsToStart.size(); ++i) {  // OnStart may add to the list
        Component* component = componentsToStart[i];
        if (!component->activeAndEnabled || std::exchange(component->started, true)) continue;
        CallAndLogErrors(component, [component] { component->OnStart(); });
    }
    componentsToStart.clear();  // skipped components are added again when they are next enabled
}

void Stage::UpdateComponents() {
    // Components that are added by an OnUpdate get their first update in the next step.
    for (size_t i = 0, count = componentsToUpdate.size(); i < count; ++i) {
        Component* component = componentsToUpdate[i];
        if (component->activeAndEnabled && component->started)
            CallAndLogErrors(component, [component] { component->OnUpdate(); });
    }
    std::erase_if(componentsToUpdate, [](Component* component) {
        if (component->activeAndEnabled && component->needsUpdates) return false;
        component->isInUpdateList = false;
        return true;
    });
}

void Stage::DestroyRemoved() {
    while (!removedNodes.empty()) {
        auto removed = std::exchange(removedNodes, {});
        for (auto& node : removed)
            node->CallOnDestroy();  // may remove more nodes, which the next round handles
        std::erase_if(componentsToUpdate, [](Component* component) { return component->IsRemoved(); });
        std::erase_if(componentsToStart, [](Component* component) { return component->IsRemoved(); });
        scheduler->ForgetRemovedComponents();
    }
}

void Stage::AtStepEnd(std::function<void()> call) { stepEndCalls.push_back(std::move(call)); }
void Stage::EachStep(Phase phase, std::function<void()> call) {
    phaseCalls[static_cast<size_t>(phase)].push_back(std::move(call));
}
