// The running game: the open scene, the persistent nodes (which survive scene changes), the clocks and the
// scheduler. The game advances in steps of 1/60 s. Order within a step: input, due calls and tasks, component
// updates, tweens, removals.
#pragma once
#include <array>
#include <cstdint>
#include <deque>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Node.h"
#include "platform/scene/Task.h"

inline constexpr float StepSeconds = 1.0f / 60;

class Scheduler;

// A scene that is being loaded while the current one still runs.
struct SceneLoading {
    std::string scene;
    float progress = 0;   // 0.9 when it is ready, 1 when it is open
    bool mayOpen = true;  // opens as soon as it is ready; the caller can set this to false to delay it
    bool done = false;    // the scene is open
    bool failed = false;  // the scene has an error; the current one stays open
};

class Stage {
  public:
    Stage();
    ~Stage();

    // Starts to load a scene by name ("Donut") or by its index in content/scenes/scenes.json. It replaces the
    // current scene some steps later, unless Load, Open or Close is called in the meantime.
    std::shared_ptr<SceneLoading> Load(std::string_view scene);
    std::shared_ptr<SceneLoading> Load(int index);
    void Open(std::string_view scene);  // loads and opens a scene at once; for tests and the first scene
    void Close();                       // replaces the open scene with an empty one
    const std::string& SceneName() const { return sceneName; }
    int SceneIndex() const { return sceneIndex; }
    void AddScene(int index, std::string name);  // for tests: as if scenes.json had this entry

    Node& Root() const { return *root; }
    Node& Persistent() const { return *persistent; }
    Node& Spawn(std::string_view templateName, Node& parent);  // from content/templates/NAME.json

    Node* Find(std::string_view path) const;  // searches the open scene first, then the persistent nodes
    template <class T>
    T* Find() const {  // the first component of this type, even an inactive one; nullptr if there is none
        for (Node* tree : {root.get(), persistent.get()})
            if (auto found = tree->GetAll<T>(); !found.empty()) return found.front();
        return nullptr;
    }
    template <class T>
    T* FindActive() const {  // the first one on an active node
        for (Node* tree : {root.get(), persistent.get()})
            if (auto found = tree->GetAllActive<T>(); !found.empty()) return found.front();
        return nullptr;
    }

    void RunFrame(double realSeconds);  // runs the steps that fit into this time; drops all beyond five
    void Step();                        // runs exactly one
    double SecondsToNextStep() const { return StepSeconds - accumulator; }  // from the last RunFrame on

    float timeScale = 1;  // speed of game time; 0 stops it
    // In seconds. Both clocks count only the time of the steps, so they stop in the background.
    double gameTime = 0;
    double realTime = 0;  // ignores `timeScale`
    uint64_t stepCount = 0;
    float GameStep() const { return StepSeconds * timeScale; }  // seconds of game time in each step

    // Runs `call` once, at the end of the step, when nothing else is running.
    void AtStepEnd(std::function<void()> call);
    // Runs `call` in every step from now on. BeforeUpdates is also before the due calls and tasks.
    enum class Phase { BeforeUpdates, AfterUpdates };
    void EachStep(Phase phase, std::function<void()> call);

    // Runs a hook or handler. If it throws, the error is logged with the node's path, and only this call ends.
    template <class Call>
    static void CallAndLogErrors(const Removable* owner, Call&& call) {
        try {
            call();
        } catch (const std::exception& error) {
            LogErrorIn(owner, error.what());
        } catch (...) {
            LogErrorIn(owner, "an unknown exception was thrown");
        }
    }

    // Loads what a scene or screen needs before it is shown, such as its textures. Returns the fraction that is
    // ready. Callers repeat the call in each step until it returns 1.
    float Preload(Node& node) const { return preload ? preload(node) : 1; }
    std::function<float(Node& node)> preload;  // set by main(); without it, everything counts as ready

  private:
    friend class Component;
    friend class Node;
    static void LogErrorIn(const Removable* owner, const char* message);
    void OpenLoaded(std::unique_ptr<Node> scene, const std::string& name);
    void ContinueLoading();
    void StartComponents();
    void UpdateComponents();
    void DestroyRemoved();

    std::unique_ptr<Node> root, persistent;
    std::string sceneName;
    int sceneIndex = -1;  // -1: the open scene is not in the list
    std::map<int, std::string> sceneList;

    struct PendingScene {
        std::shared_ptr<SceneLoading> loading;
        std::unique_ptr<Node> tree;
    };
    std::optional<PendingScene> pendingScene;

    std::vector<Component*> componentsToUpdate, componentsToStart;
    std::vector<std::unique_ptr<Node>> removedNodes;  // destroyed at the end of the step
    std::vector<std::function<void()>> stepEndCalls;
    // One list for each Phase. Deques, because a call may add others and must not move in memory while it runs.
    std::array<std::deque<std::function<void()>>, 2> phaseCalls;
    std::unique_ptr<Scheduler> scheduler;
    double accumulator = 0;  // real time that has not been simulated yet
};

Stage& TheStage();

// Like TheStage().Find<T>(), but returns a Ref, which becomes empty when the component is removed.
template <class T>
Ref<T> FindComponent() {
    return Ref<T>(TheStage().Find<T>());
}
