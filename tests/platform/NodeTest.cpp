/*
 * Checks when the hooks of components run, when removing a node takes effect, and how nodes are
 * ordered, found and positioned. The tests build small trees below the root of an empty stage and
 * run them with TheStage().Step(). HookLog components append to one shared string, which TakeLog
 * returns and empties, so an expectation sees just the hooks since the last call. Updater
 * components let a test change the tree, or throw, in the middle of a step.
 */
#include <gtest/gtest.h>

#include <functional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "platform/base/Log.h"
#include "support/EmptyStage.h"

namespace {
struct HookLog : Component {  // records which hooks ran
    static inline std::string text;
    void Write(const char* hook) const { text += node().name + "." + hook + " "; }
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnUpdate() override { Write("update"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }
};

struct Updater : Component {  // runs a function of the test in each update
    std::function<void(Updater&)> action;
    int updates = 0;
    void OnUpdate() override {
        // Counted before the action runs, so an update that throws counts as well.
        ++updates;
        if (action) action(*this);
    }
};

class NodeTest : public EmptyStage {
  protected:
    // The log is static and outlives each test, so hooks of an earlier test's nodes could still be
    // in it.
    NodeTest() { HookLog::text.clear(); }
    static std::string TakeLog() { return std::exchange(HookLog::text, ""); }
};
}

// Hooks run in phases, parents before children: both nodes are created before either is enabled.
// Create waits until the node is first active, and start waits for the next step. Neither runs
// again when the node is reactivated.
TEST_F(NodeTest, HooksRunInOrder) {
    Node& house = root.AddChild("house");
    house.SetActive(false);
    house.Add<HookLog>();
    house.AddChild("room").Add<HookLog>();
    EXPECT_EQ(TakeLog(), "");

    house.SetActive(true);
    EXPECT_EQ(TakeLog(), "house.create room.create house.enable room.enable ");
    house.SetActive(true);  // runs no hook, because the node is already active
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "house.start room.start house.update room.update ");

    house.SetActive(false);
    house.SetActive(true);
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "house.disable room.disable house.enable room.enable house.update room.update ");

    house.Get<HookLog>()->SetEnabled(false);  // only this component
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "house.disable room.update ");
    house.Get<HookLog>()->SetEnabled(true);
    EXPECT_EQ(TakeLog(), "house.enable ");

    // Disable runs at once, but destroy waits for the next step, in which the removed nodes get no
    // update.
    house.Remove();
    EXPECT_EQ(TakeLog(), "house.disable room.disable ");
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "house.destroy room.destroy ");
}

TEST_F(NodeTest, AHookMayKeepTheNextNodeInactive) {
    struct DeactivateNextNode : Component {
        void OnCreate() override { node().Parent()->Find("next")->SetActive(false); }
    };
    Node& house = root.AddChild("house");
    house.SetActive(false);
    // This node must come before "next", so that its hook runs while "next" hasn't been created
    // yet.
    house.AddChild("first").Add<DeactivateNextNode>();
    Node& next = house.AddChild("next");
    next.Add<HookLog>();
    house.SetActive(true);
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "");
    next.SetActive(true);
    EXPECT_EQ(TakeLog(), "next.create next.enable ");
}

// The second of four siblings changes itself, the one before it, which was already updated, and
// the one after it, whose turn is still to come. The fourth must still get exactly one update per
// step.
TEST_F(NodeTest, UpdatesMayDeactivateOrRemoveNodes) {
    for (bool removes : {false, true}) {
        std::vector<Updater*> updaters;
        for (int i = 0; i < 4; ++i) updaters.push_back(&root.AddChild("sibling").Add<Updater>());
        updaters[1]->action = [&](Updater& self) {
            auto deactivateOrRemove = [&](Node& node) { removes ? node.Remove() : node.SetActive(false); };
            deactivateOrRemove(self.node());
            deactivateOrRemove(updaters[0]->node());
            deactivateOrRemove(updaters[2]->node());
            self.updates += 10;  // a removed component still exists until the step ends
        };
        // After a removal, the plain pointers to the first three dangle, while a Ref becomes empty
        // and can still be tested.
        Ref<Updater> nextSibling = updaters[2];
        int childrenBefore = root.ChildCount();
        TheStage().Step();
        EXPECT_EQ(updaters[3]->updates, 1);
        EXPECT_EQ(root.ChildCount(), removes ? childrenBefore - 3 : childrenBefore);
        EXPECT_EQ(static_cast<bool>(nextSibling), !removes);
        // If nodes were removed, the Ref is empty and using it would throw, so removes is tested
        // first.
        EXPECT_TRUE(removes || nextSibling->updates == 0);
        TheStage().Step();
        EXPECT_EQ(updaters[3]->updates, 2);
        for (Node* node : root.Children()) node->Remove();
    }
}

// No step runs here: references to everything below the removed node are empty even before its
// components get their destroy hook.
TEST_F(NodeTest, RemovalTakesEffectAtOnce) {
    Node& plate = root.AddChild("plate");
    Ref<Node> dish = plate.AddChild("dish");
    Ref<Updater> updater = dish->Add<Updater>();
    plate.Remove();
    EXPECT_EQ(root.ChildCount(), 0);
    EXPECT_FALSE(dish);
    EXPECT_FALSE(updater);
    EXPECT_THROW(dish->Path(), std::logic_error);
}

TEST_F(NodeTest, ExceptionsEndOnlyTheirOwnHook) {
    // Added first, so that its exception comes before the update of "good" in each step.
    auto& bad = root.AddChild("bad").Add<Updater>();
    auto& good = root.AddChild("good").Add<Updater>();
    bad.action = [](Updater&) { throw std::runtime_error("out of flour"); };
    TheStage().Step();
    TheStage().Step();
    EXPECT_EQ(good.updates, 2);
    EXPECT_EQ(bad.updates, 2);
    auto errors = TakeLoggedErrors();
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_NE(errors[0].find("bad: out of flour"), std::string::npos) << errors[0];
}

TEST_F(NodeTest, SiblingsCanBeReordered) {
    for (const char* name : {"a", "b", "c"}) root.AddChild(name);
    // Moving a to the end gives b, c, a. Then c, now at index 1, moves to the front: c, b, a.
    root.Child(0).SetSiblingIndex(9);  // clamped to the last index
    root.Child(1).SetSiblingIndex(0);
    std::string order;
    for (Node* child : root.Children()) order += child->name;
    EXPECT_EQ(order, "cba");
}

TEST_F(NodeTest, FindsNodesByNameAndByPath) {
    Node& pan1 = root.AddChild("Pan1");
    Node& pan2 = root.AddChild("Pan2");
    pan1.AddChild("deep").AddChild("Clock");
    Node& clock = pan2.AddChild("Clock");
    // The other Clock is in the first branch but one level deeper, so a depth-first search would
    // return the wrong one.
    EXPECT_EQ(root.Find("Clock"), &clock);  // of two matches, the one closest to the root
    EXPECT_EQ(root.Find("Pan1/deep/Clock"), pan1.Find("Clock"));
    // Only Pan1 has a child "deep". A path must match as a whole, not just its last name.
    EXPECT_EQ(root.Find("Pan2/deep"), nullptr);
}

TEST_F(NodeTest, PositionsFollowAnchorSizeRotationAndScale) {
    Node& panel = root.AddChild("panel");
    panel.position = {100, 50};
    panel.size = {400, 200};
    panel.scale = {2, 2};
    panel.rotation = 90;
    Node& corner = panel.AddChild("corner");
    corner.anchor = {1, 1};
    corner.position = {-10, 0};
    // The anchor (1, 1) adds half the panel's size, (200, 100), to the position. Scaling gives
    // (380, 200), and the rotation turns (x, y) into (-y, x), so (-200, 380) is added to the
    // panel's position.
    Vec2 position = corner.CanvasPosition();  // (190, 100) from the panel's centre, scaled by 2 and rotated by 90°
    EXPECT_NEAR(position.x, 100 - 200, 0.01);
    EXPECT_NEAR(position.y, 50 + 380, 0.01);
    corner.SetCanvasPosition({0, 0});
    EXPECT_NEAR(corner.CanvasPosition().Length(), 0, 0.01);
    corner.SetCanvasPosition({33, 44});
    // A new parent must not move the node on the canvas, so its local position has to be
    // recalculated.
    corner.SetParent(root);
    EXPECT_NEAR(corner.CanvasPosition().x, 33, 0.01);
}

TEST_F(NodeTest, PersistentNodesSurviveTheirScene) {
    Node& music = root.AddChild("music");
    music.Add<HookLog>();
    music.KeepBetweenScenes();
    // Drops create and enable, so the next check shows that closing the scene runs no hook. Start
    // is still pending, because no step has run.
    TakeLog();
    TheStage().Close();
    EXPECT_EQ(TakeLog(), "");
    EXPECT_EQ(TheStage().Find("music"), &music);
    TheStage().Step();
    EXPECT_EQ(TakeLog(), "music.start music.update ");
}
