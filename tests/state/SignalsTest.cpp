// Tests EventDispatcher, NotificationCenter and the base classes of singleton components.
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "state/EventListener.h"
#include "state/NotificationCenter.h"
#include "state/Singleton.h"
#include "support/EmptyStage.h"

namespace {
class Signals : public EmptyStage {
  protected:
    // Both objects are global and hold callbacks that refer to this fixture, so they are emptied
    // before it is gone. This also ends a pause set by a test.
    ~Signals() override {
        EventDispatcher = {};
        NotificationCenter = {};
    }

    Node& AddOwner(const char* name) { return root.AddChild(name); }
    // Returns a listener that appends `name` to `calls`, followed by the event's data if that isn't 0.
    std::function<void(int)> RecordAs(const char* name) {
        // Keeps only the pointer to the name, so it needs a string literal or other text that
        // outlives the listener.
        return [this, name](int data) { calls += name + (data ? std::to_string(data) : ""); };
    }
    std::string calls;
};

TEST_F(Signals, ListenersRunByPriorityThenNewestFirst) {
    using enum EventName;
    Node &a = AddOwner("a"), &b = AddOwner("b"), &c = AddOwner("c"), &last = AddOwner("z");
    EventDispatcher.AddListener(ShowFindKey, last, RecordAs("z"), 9);  // priority 9 runs after the default, 0
    EventDispatcher.AddListener(ShowFindKey, a, RecordAs("a"));
    EventDispatcher.AddListener(ShowFindKey, b, RecordAs("b"));
    EventDispatcher.AddListener(ShowFindKey, c, RecordAs("c"));
    EventDispatcher.AddListener(ShowFindKey, c, RecordAs("C"));  // ignored: c listens already
    EventDispatcher.Dispatch(HideCombo);
    EventDispatcher.Dispatch(ShowFindKey, 1);
    // The 1 is the event's data. HideCombo has no listener and leaves no trace, and exchange
    // empties the record for the next check.
    EXPECT_EQ(std::exchange(calls, ""), "c1b1a1z1");

    EventDispatcher.RemoveListener(ShowFindKey, c);
    // No RemoveListener is needed for a: removing the owner's node ends its listening.
    a.Remove();
    EventDispatcher.Dispatch(ShowFindKey);
    EXPECT_EQ(std::exchange(calls, ""), "bz");
    EventDispatcher.Paused = true;
    EventDispatcher.Dispatch(ShowFindKey);
    EXPECT_EQ(calls, "");
}

TEST_F(Signals, ListenersMayRemoveOthersOrThrow) {
    using enum EventName;
    Node &first = AddOwner("first"), &gone = AddOwner("gone"), &late = AddOwner("late");
    EventDispatcher.AddListener(SwitchScene, first, RecordAs("first"));
    EventDispatcher.AddListener(SwitchScene, gone, RecordAs("gone"));
    Node& faulty = AddOwner("faulty");
    // This listener removes itself while it runs, so the dispatcher must cope with its list
    // changing under it. The throw comes last, after all changes, and must not keep "first" from
    // being called.
    EventDispatcher.AddListener(SwitchScene, faulty, [&](int) {
        gone.Remove();
        EventDispatcher.RemoveListener(SwitchScene, faulty);
        EventDispatcher.AddListener(SwitchScene, late, RecordAs("late "));
        throw std::runtime_error("no coins");
    });
    // The newest listener, "faulty", runs first and removes "gone". "late" is called from the next event on.
    EventDispatcher.Dispatch(SwitchScene);
    EXPECT_EQ(std::exchange(calls, ""), "first");
    EXPECT_EQ(TakeLoggedErrors().size(), 1);
    EventDispatcher.Dispatch(SwitchScene);
    // "late" was added after "first" and so runs before it. Its recorded name ends in a space.
    EXPECT_EQ(calls, "late first");
}

TEST_F(Signals, InactiveListenersAreNotCalled) {
    auto& listener = root.AddChild("board").Add<EventListener>();
    // Deactivated first, so that the event name and handler are in place before the loop activates
    // the node.
    listener.node().SetActive(false);
    listener.eventName = EventName::ShowFindKey;
    listener.handler.Add([&] { calls += "key "; });
    for (bool isActive : {true, false, true}) {
        listener.node().SetActive(isActive);
        EventDispatcher.Dispatch(EventName::ShowFindKey);
    }
    // One call for each of the two active rounds.
    EXPECT_EQ(calls, "key key ");
}

TEST_F(Signals, NotificationsReachTheirObservers) {
    Node& observer = AddOwner("observer");
    NotificationCenter.AddObserver(observer, "OnChoiceAProgress",
                                   [&](const Json& data) { calls += data["type"].Text(); });
    NotificationCenter.PostNotification("OnChoiceAProgress", Json::Object{{"type", "CLOUD"}});
    // Has another name, so the observer must not hear it; the last one is posted after its
    // removal.
    NotificationCenter.PostNotification("FacebookLoginSuccess");
    NotificationCenter.RemoveObserver(observer, "OnChoiceAProgress");
    NotificationCenter.PostNotification("OnChoiceAProgress");
    EXPECT_EQ(calls, "CLOUD");
}

struct Level : MonoSingleton<Level> {};  // exists only in scenes that contain it
struct Radio : Singleton<Radio> {};      // is created by the first call of Instance() and stays

TEST_F(Signals, MonoSingletonsAreNotCreatedOnAccess) {
    EXPECT_FALSE(Level::Instance());
    Node loading("next scene");  // not on the stage yet
    loading.Add<Level>();
    EXPECT_FALSE(Level::Instance());
    Node& inactive = root.AddChild("level");
    // Unlike the node above, this one is on the stage, and being inactive doesn't hide it from
    // Instance.
    inactive.SetActive(false);
    auto& level = inactive.Add<Level>();
    EXPECT_EQ(Level::Instance(), &level);
    TheStage().Close();
    EXPECT_FALSE(Level::Instance());
}

TEST_F(Signals, SingletonsSurviveSceneChanges) {
    Ref<Radio> radio = Radio::Instance();
    ASSERT_TRUE(radio);
    EXPECT_EQ(Radio::Instance(), radio);
    TheStage().Close();
    Node& copy = TheStage().Root().AddChild("radio of the scene");
    copy.Add<Radio>();
    // The Radio that already exists wins: a second one takes its whole node away.
    EXPECT_TRUE(copy.IsRemoved());
    EXPECT_EQ(Radio::Instance(), radio);

    // Once the first Radio is gone, the next one added takes its place and must survive the
    // closing of the stage like it.
    radio->node().Remove();
    auto& replacement = TheStage().Root().AddChild("another").Add<Radio>();
    TheStage().Close();
    EXPECT_EQ(Radio::Instance(), &replacement);
}
}  // namespace
