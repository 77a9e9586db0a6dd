/*
 * Writes small JSON scenes, layouts and templates to a temporary asset folder, opens them on the
 * stage and checks the nodes, fields and actions that result. The component Kitchen has a field of
 * each kind under test: node and component references, an enum, a list of rows and an action.
 * Files must be written before Open, and the loader's cache has to be cleared when a file changes
 * under the same name.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <exception>
#include <filesystem>
#include <fstream>
#include <span>
#include <string>
#include <vector>

#include "platform/scene/FieldList.h"
#include "platform/scene/SceneLoader.h"
#include "support/EmptyStage.h"

namespace {
enum class Kind { Box, Pan };
// FieldList calls this function to read the field Kitchen::kind.
std::span<const std::string_view> NamesOf(Kind) {
    // Static, because the returned span only points to the array and would otherwise dangle.
    static constexpr std::string_view names[]{"Box", "Pan"};
    return names;
}

struct Row {
    int price = 0;
    std::string word;
    void Fields(FieldList& f) {
        f("price", price);
        f("word", word);
    }
};

struct Kitchen : Component {  // a made-up component, unrelated to the kitchens of the game
    std::vector<Ref<Node>> foods;
    Ref<Kitchen> other;
    Kind kind = Kind::Box;
    std::vector<Row> rows;
    Actions onDone;
    int ringCount = 0;

    void Ring(int times) { ringCount += times; }
    void Fields(FieldList& f) override {
        f("foods", foods);
        f("other", other);
        f("kind", kind);
        f("rows", rows);
        f("onDone", onDone);
        f.Action("Ring", &Kitchen::Ring);
    }
};
REGISTER_COMPONENT(Kitchen);

// Gives each test its own asset folder. The process ID in its name keeps test processes that run
// at the same time apart.
class SceneLoaderTest : public EmptyStage {
  protected:
    SceneLoaderTest() {
        // `folder` is initialized before this body runs, although it is declared further down.
        // Clearing the cache matters because several tests use the same names, such as
        // scenes/Room.
        setenv("SKILLET_ASSETS", folder.c_str(), 1);
        SceneLoader::ClearCache();
    }
    ~SceneLoaderTest() override {
        unsetenv("SKILLET_ASSETS");
        SceneLoader::ClearCache();
        std::filesystem::remove_all(folder);
    }
    // Takes the name without ".json" and replaces a file that exists. The temporary stream is
    // closed at the end of its statement, so the text is on disk before the caller opens the
    // scene.
    void Write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories((folder / name).parent_path());
        std::ofstream(folder / (name + ".json")) << text;
    }
    std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("scenes" + std::to_string(getpid()));
};
}

// In "parts", null omits a node. "shop#row" uses only the node "row" of the layout "shop".
TEST_F(SceneLoaderTest, UsesPartsOfALayoutAndOmitsNodes) {
    Write("layouts/shop", R"({"children":[{"name":"list","children":[
        {"name":"row","at":[0,90],"size":[80,20],"children":[{"name":"price"},{"name":"old-price"}]}]}]})");
    Write("scenes/Room", R"({"children":[{"name":"one","layout":"shop#row","parts":{"old-price":null}},
                                         {"name":"all","layout":"shop","parts":{"list/row":null}}]})");
    TheStage().Open("Room");
    Node* row = TheStage().Find("one");
    EXPECT_EQ(row->position, Vec2{});  // a single part doesn't keep its position in the layout
    EXPECT_EQ(row->size, (Vec2{80, 20}));
    EXPECT_TRUE(row->Find("price"));
    EXPECT_FALSE(row->Find("old-price"));
    EXPECT_EQ(TheStage().Find("all/list")->ChildCount(), 0);
}

TEST_F(SceneLoaderTest, ChangesNodesOfALayoutInsideATemplate) {
    Write("layouts/bar", R"({"children":[{"name":"bell","at":[1,1]},{"name":"lamp"},{"name":"cup","scale":2}]})");
    Write("templates/room", R"({"children":[{"name":"bar","layout":"bar","parts":{"bell":{"scale":3}}}]})");
    // Changes from three levels meet in the bell: the layout puts it at (1, 1), the template
    // scales it by 3 and the scene moves it to (5, 6). The scene must not discard the template's
    // scale.
    Write("scenes/Room", R"({"children":[
        {"name":"room","template":"room","parts":{"bar":{"parts":{"bell":{"at":[5,6]},"lamp":null}}}}]})");
    TheStage().Open("Room");
    EXPECT_EQ(TheStage().Find("room/bar/bell")->position, (Vec2{5, 6}));
    EXPECT_EQ(TheStage().Find("room/bar/bell")->scale.x, 3);
    EXPECT_EQ(TheStage().Find("room/bar/cup")->scale.x, 2);
    EXPECT_FALSE(TheStage().Find("room/bar/lamp"));
}

TEST_F(SceneLoaderTest, ReadsNodesFieldsTemplatesAndActions) {
    Write("layouts/pan",
          R"({"name":"pan","size":[92,60],"children":[{"name":"lid","at":[0,5],"children":[{"name":"knob"}]}]})");
    Write("templates/station",
          R"({"layout":"pan","Kitchen":{"kind":"Pan","foods":["lid"]},"parts":{"lid/knob":{"scale":2}}})");
    // The fields of a component are added to those that the template sets.
    Write("scenes/Room", R"--({"children":[
        {"name":"one","template":"station","at":[10,20],"Kitchen":{"rows":[{"price":3},{"word":"b"}]}},
        {"name":"two","template":"station","Kitchen":{"foods":["lid",null,"one"],"other":"one","onDone":"Kitchen.Ring(2)"},"active":false}]})--");
    TheStage().Open("Room");
    auto* one = TheStage().Find("one")->Get<Kitchen>();
    auto* two = TheStage().Find("two")->Get<Kitchen>();
    EXPECT_EQ(one->node().position, (Vec2{10, 20}));
    EXPECT_EQ(one->node().size, (Vec2{92, 60}));
    EXPECT_EQ(one->foods.at(0), one->node().Find("lid"));  // each copy of the template finds its own lid
    EXPECT_EQ(two->foods.at(0), two->node().Find("lid"));
    EXPECT_EQ(one->kind, Kind::Pan);
    EXPECT_EQ(one->rows.at(0).price, 3);
    EXPECT_EQ(one->node().Find("knob")->scale.x, 2);
    // A null in a list of nodes keeps its place as an empty reference, so "one" stays at index 2.
    EXPECT_FALSE(two->foods.at(1));
    EXPECT_EQ(two->foods.at(2), &one->node());
    EXPECT_EQ(two->other, one);
    EXPECT_FALSE(two->node().IsActive());
    // The text "Kitchen.Ring(2)" calls Ring(2) on the Kitchen of the same node, so the count goes
    // from 0 to 2.
    two->onDone();
    EXPECT_EQ(two->ringCount, 2);

    Node& spawned = TheStage().Spawn("station", one->node());
    EXPECT_TRUE(spawned.IsActive());
    // The lid has to be the spawned node's own, although the node passed to Spawn has a lid as
    // well.
    EXPECT_EQ(spawned.Get<Kitchen>()->foods.at(0)->Parent(), &spawned);
}

TEST_F(SceneLoaderTest, ErrorsNameTheFileAndWhatIsWrong) {
    // Each message is only a part of the expected error text, which must also contain the name of
    // the scene file.
    struct {
        const char *scene, *message;
    } cases[]{
        {R"({"children":[{"name":"a","Kitchn":{}}]})",
         "a: Kitchn: there is no such component; the nearest is Kitchen"},
        {R"({"children":[{"name":"a","Kitchen":{"food":[]}}]})",
         "a: Kitchen: has no field food; the nearest is foods"},
        {R"({"children":[{"name":"a","Kitchen":{"kind":"Pam"}}]})",
         "a: Kitchen: kind: can't be Pam; the nearest is Pan"},
        {R"({"children":[{"name":"a","Kitchen":{"foods":["b"]}}]})", "a: Kitchen: foods: there is no node b"},
        {R"({"children":[{"name":"a","Kitchen":{"onDone":"Kitchen.Rin"}}]})",
         "has no action Rin; the nearest is Ring"},
        {R"({"children":[{"name":"a","at":[1]}]})", "a: at: must be [x, y]"},
        {R"({"children":[)", "parse error"},
    };
    for (auto& [scene, message] : cases) {
        Write("scenes/Wrong", scene);
        // All cases write the same file, so without this the loader could reuse what it read for
        // an earlier case.
        SceneLoader::ClearCache();
        try {
            TheStage().Open("Wrong");
            ADD_FAILURE() << "this scene should not have loaded: " << scene;
        } catch (const std::exception& error) {
            EXPECT_NE(std::string(error.what()).find(message), std::string::npos) << error.what();
            EXPECT_NE(std::string(error.what()).find("scenes/Wrong"), std::string::npos) << error.what();
        }
    }
}

TEST_F(SceneLoaderTest, LoadedScenesWaitForPermissionToOpen) {
    Write("scenes/Room", R"({"children":[{"name":"door"}]})");
    Write("scenes/scenes", R"({"Room": 99})");  // the list of scenes with their indexes
    // The index 99 leads to "Room" through the list written above.
    auto loading = TheStage().Load(99);
    loading->mayOpen = false;
    Advance(1);
    EXPECT_FLOAT_EQ(loading->progress, 0.9f);  // 0.9: ready to open; 1: open
    EXPECT_FALSE(TheStage().Find("door"));
    loading->mayOpen = true;
    Advance(0.1);
    EXPECT_TRUE(loading->done);
    EXPECT_TRUE(TheStage().Find("door"));
    EXPECT_EQ(TheStage().SceneIndex(), 99);
}
