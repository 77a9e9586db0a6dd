#include <SDL_timer.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/device/Window.h"
#include "platform/draw/Camera.h"
#include "platform/draw/Clip.h"
#include "platform/draw/Pictures.h"
#include "platform/widgets/Image.h"
#include "platform/widgets/Input.h"
#include "platform/widgets/Shade.h"
#include "platform/widgets/Text.h"
#include "support/EmptyStage.h"
#include "support/TempFolder.h"

namespace {
// Draws single frames and checks the colours at some positions.
class DrawTest : public EmptyStage {
  protected:
    DrawTest() {
        TheWindow().Open(1280, 720);
        TheWindow().RecreateContext();  // discards the texture pages that other tests have uploaded
        root.size = TheDevice().canvasSize;
        static TempFolder folder;
        static const bool areSaved = MakePictures(folder.path);
        EXPECT_TRUE(areSaved);
        Node& background = AddImage(root, "test/dot", {}, {0, 0, 0, 1}).node();
        background.size = root.size;
        background.layer = -1;
    }

    // "test/panel" is 40 x 40 units and blue, with a red border that stays 10 units wide when the panel is
    // stretched. "test/dot" is 20 x 20 units and white; its middle is 10 units above its node. "test/near" and
    // "test/far" look like the dot, but each has a texture page of its own. Pages have 2 pixels per unit.
    static bool MakePictures(const std::filesystem::path& folder) {
        Pixels page{128, 128, std::vector<uint8_t>(128 * 128 * 4)};
        auto fill = [&](int left, int top, int size, std::array<uint8_t, 4> colour) {
            for (int y = top; y < top + size; ++y)
                for (int x = left; x < left + size; ++x)
                    std::ranges::copy(colour, &page.rgba[static_cast<size_t>(y * 128 + x) * 4]);
        };
        fill(4, 4, 80, {255, 0, 0, 255});
        fill(24, 24, 40, {0, 0, 255, 255});
        fill(84, 84, 40, {255, 255, 255, 255});
        std::filesystem::create_directories(folder / "pictures");
        std::ofstream(folder / "pictures/test.json")
            << R"({"pages": ["test.png", "near.png", "far.png"], "pictures": {
            "test/near": {"page": 1, "at": [84, 84], "size": [20, 20], "anchor": [10, 20]},
            "test/far": {"page": 2, "at": [84, 84], "size": [20, 20], "anchor": [10, 20]},
            "test/panel": {"page": 0, "at": [4, 4], "size": [40, 40], "anchor": [0, 0], "panel": [40, 40],
                           "slice": [10, 10, 10, 10]},
            "test/dot": {"page": 0, "at": [84, 84], "size": [20, 20], "anchor": [10, 20]}}})";
        bool isSaved = true;
        for (const char* file : {"test.png", "near.png", "far.png"}) isSaved &= SavePng(page, folder / file);
        Pictures::AddPack(folder);
        return isSaved;
    }

    Image& AddImage(Node& parent, const char* picture, Vec2 position, Color colour = {}) {
        Node& node = parent.AddChild(picture);
        node.position = position;
        node.colour = colour;
        auto& image = node.Add<Image>();
        image.SetPicture(picture);
        return image;
    }

    void CaptureFrame() { frame = TheWindow().CaptureFrame(); }
    // The name of the colour at a canvas position, or its RGB values if it has no name. {0, 0} is the centre.
    std::string ColourAt(float x, float y) const {
        auto column = static_cast<size_t>(x + 640), row = static_cast<size_t>(360 - y);
        const uint8_t* pixel = &frame.rgba[(row * 1280 + column) * 4];
        std::string channels;  // one character each: 0, 1, h for half, or ? for any other value
        for (int i = 0; i < 3; ++i)
            channels += pixel[i] > 250                     ? '1'
                        : pixel[i] < 5                     ? '0'
                        : pixel[i] > 120 && pixel[i] < 135 ? 'h'
                                                           : '?';
        const std::map<std::string, std::string> names{
            {"100", "red"},      {"010", "green"}, {"001", "blue"},   {"111", "white"}, {"000", "black"},
            {"h00", "half red"}, {"hhh", "grey"},  {"110", "yellow"}, {"101", "pink"}};
        auto found = names.find(channels);
        return found != names.end()
                   ? found->second
                   : std::to_string(pixel[0]) + " " + std::to_string(pixel[1]) + " " + std::to_string(pixel[2]);
    }
    Pixels frame;
};
constexpr Color White{}, Red{1, 0, 0, 1}, Green{0, 1, 0, 1}, Blue{0, 0, 1, 1};
}

TEST_F(DrawTest, DrawsByLayerThenOrderThenTreePosition) {
    Image& first = AddImage(root, "test/dot", {0, 0}, Red);
    Image& second = AddImage(root, "test/dot", {0, 0}, Green);
    Image& third = AddImage(root, "test/dot", {0, 0}, Blue);
    auto topColour = [&] {
        CaptureFrame();
        return ColourAt(0, 10);
    };
    EXPECT_EQ(topColour(), "blue");
    first.node().order = 1;
    EXPECT_EQ(topColour(), "red");
    second.node().layer = 1;
    EXPECT_EQ(topColour(), "green");
    third.node().SetParent(second.node());  // inherits its layer
    EXPECT_EQ(topColour(), "blue");
    third.node().order = -1;
    EXPECT_EQ(topColour(), "green");
    second.node().SetActive(false);
    EXPECT_EQ(topColour(), "red");
    first.isShown = false;
    EXPECT_EQ(topColour(), "black");
}

TEST_F(DrawTest, PicturesFollowAnchorColourAndOpacity) {
    Node& group = root.AddChild("group");
    Image& dot = AddImage(group, "test/dot", {100, 0}, Red);
    CaptureFrame();
    EXPECT_EQ(ColourAt(100, 10), "red");
    EXPECT_EQ(ColourAt(100, -5), "black");
    group.opacity = 0.5f;
    CaptureFrame();
    EXPECT_EQ(ColourAt(100, 10), "half red");
    group.opacity = 1;
    AddImage(root, "test/dot", {100, 0}, Green);
    dot.node().order = 1;
    dot.blend = Blend::Add;
    CaptureFrame();
    EXPECT_EQ(ColourAt(100, 10), "yellow");
}

// The pictures share a texture page, so they form one batch. It has more triangles than one draw call takes.
TEST_F(DrawTest, PicturesInOneBatchKeepTheirColours) {
    const std::vector<std::tuple<Color, float, std::string>> looks{{White, 1, "white"},
                                                                   {Red, 1, "red"},
                                                                   {White, 0.5f, "grey"},
                                                                   {Green, 1, "green"},
                                                                   {Red, 0.5f, "half red"}};
    constexpr int Columns = 32, Rows = 12;
    auto positionOf = [](int i) { return Vec2{i % Columns * 30.0f - 600, i / Columns * 30.0f - 200}; };
    for (int i = 0; i < Columns * Rows; ++i) {
        auto [colour, opacity, expected] = looks[static_cast<size_t>(i) % looks.size()];
        AddImage(root, "test/dot", positionOf(i), colour).node().opacity = opacity;
    }
    auto& letter = root.AddChild("letter").Add<Text>();
    letter.node().position = {500, 0};
    letter.node().colour = Green;
    letter.outline = Red;
    letter.fontSize = 300;
    letter.SetText("I");
    CaptureFrame();
    for (int i = 0; i < Columns * Rows; ++i)
        EXPECT_EQ(ColourAt(positionOf(i).x, positionOf(i).y + 10),
                  std::get<2>(looks[static_cast<size_t>(i) % looks.size()]))
            << i;
    std::string colours;  // across the letter, from left to right, without the blended ones at its edges
    for (float x = 400; x < 600; ++x)
        if (std::string colour = ColourAt(x, 0);
            colour.find(' ') == std::string::npos && !colours.ends_with(colour + " "))
            colours += colour + " ";
    EXPECT_EQ(colours, "black red green red black ");
}

TEST_F(DrawTest, StretchedPanelsKeepTheirBorder) {
    Node& panel = AddImage(root, "test/panel", {0, 0}).node();
    panel.size = {400, 200};
    CaptureFrame();
    for (auto [x, y, colour] : std::vector<std::tuple<float, float, std::string>>{{-195, 0, "red"},
                                                                                  {-185, 0, "blue"},
                                                                                  {195, 95, "red"},
                                                                                  {0, 95, "red"},
                                                                                  {0, 85, "blue"},
                                                                                  {205, 0, "black"}})
        EXPECT_EQ(ColourAt(x, y), colour) << x << " " << y;
    panel.size = {10, 10};  // smaller than its corners, so they shrink
    CaptureFrame();
    EXPECT_EQ(ColourAt(4, 4), "red");
    EXPECT_EQ(ColourAt(12, 0), "black");
}

TEST_F(DrawTest, FillsRevealTheCorrectPart) {
    Image& dot = AddImage(root, "test/dot", {0, 0});
    dot.node().size = {200, 200};
    struct Case {
        Fill fill;
        float amount;
        std::string corners;  // upper right, lower right, lower left, upper left; * if the picture shows there
    };
    // Fill::Right fills the picture from left to right, so at 0.5 its left half shows.
    for (const Case& testCase : {Case{Fill::Right, 0.5f, "--**"},
                                 {Fill::Left, 0.5f, "**--"},
                                 {Fill::Up, 0.5f, "-**-"},
                                 {Fill::Down, 0.5f, "*--*"},
                                 {Fill::Clockwise, 0.25f, "*---"},
                                 {Fill::Clockwise, 0.5f, "**--"},
                                 {Fill::Clockwise, 0.75f, "***-"},
                                 {Fill::Clockwise, 1, "****"},
                                 {Fill::Clockwise, 0, "----"}}) {
        dot.fill = testCase.fill;
        dot.fillAmount = testCase.amount;
        CaptureFrame();
        std::string corners;
        for (Vec2 position : {Vec2{50, 50}, Vec2{50, -50}, Vec2{-50, -50}, Vec2{-50, 50}})
            corners += ColourAt(position.x, position.y) == "white" ? '*' : '-';
        EXPECT_EQ(corners, testCase.corners) << static_cast<int>(testCase.fill) << " " << testCase.amount;
    }
}

TEST_F(DrawTest, ClipsHideWhatIsOutside) {
    Node& outer = root.AddChild("outer");
    outer.size = {100, 100};
    outer.Add<Clip>();
    Node& inner = outer.AddChild("inner");
    inner.position = {50, 0};
    inner.size = {100, 50};
    inner.Add<Clip>();
    AddImage(inner, "test/dot", {0, 0}).node().size = {500, 500};
    AddImage(root, "test/dot", {200, 0});
    CaptureFrame();
    EXPECT_EQ(ColourAt(25, 0), "white");
    EXPECT_EQ(ColourAt(-25, 0), "black");  // outside the inner clip
    EXPECT_EQ(ColourAt(75, 0), "black");   // outside the outer clip
    EXPECT_EQ(ColourAt(25, 40), "black");  // above the inner clip
    EXPECT_EQ(ColourAt(200, 10), "white");
}

TEST_F(DrawTest, ShadesDarkenAndBlockAllButTheirHoles) {
    Node& lit = AddImage(root, "test/dot", {-100, 0}).node();
    AddImage(root, "test/dot", {100, 0});
    auto& shade = root.AddChild("overlay").Add<Shade>();
    shade.colour = {0, 0, 0, 0.5f};
    shade.AddHole(lit);
    CaptureFrame();
    EXPECT_EQ(ColourAt(-100, 10), "white");
    EXPECT_EQ(ColourAt(100, 10), "grey");
    shade.drawMargin = 200;  // as at the start of the animation that shrinks the hole
    CaptureFrame();
    EXPECT_EQ(ColourAt(100, 10), "white");
    // The margin enlarges only what is drawn. For taps, the hole has its final size from the start.
    EXPECT_EQ(TheInput().TopmostTargetAt({-100, 10}), nullptr);
    EXPECT_EQ(TheInput().TopmostTargetAt({100, 10}), &shade);
}

TEST_F(DrawTest, CamerasZoomAndStayWithinTheirLimits) {
    Node& world = root.AddChild("world");
    AddImage(world, "test/dot", {1000, 500});
    auto& camera = world.Add<Camera>();
    camera.LookAt({1000, 510}, 4);
    CaptureFrame();
    EXPECT_EQ(ColourAt(0, 0), "white");
    EXPECT_EQ(ColourAt(30, 30), "white");
    EXPECT_NEAR(camera.ToWorld({40, -40}).x, 1010, 0.01);
    camera.limits = {{0, 0}, {1000, 1000}};
    camera.Apply();
    EXPECT_FLOAT_EQ(camera.target.x, 1000 - 160);  // at zoom 4, half of the view is 160 units wide
}

TEST_F(DrawTest, PicturesSurviveALostGraphicsContext) {
    AddImage(root, "test/dot", {0, 0});
    CaptureFrame();
    TheWindow().RecreateContext();
    CaptureFrame();
    EXPECT_EQ(ColourAt(0, 10), "white");
}

TEST_F(DrawTest, PreloadsVisiblePicturesButNotDistantOnes) {
    Image &visible = AddImage(root, "test/dot", {0, 0}), &distant = AddImage(root, "test/far", {3000, 0});
    auto areReady = [&] { return Pictures::Preload(root) >= 1; };  // Preload returns the fraction that is ready
    for (int tries = 0; tries < 500 && !areReady(); ++tries) SDL_Delay(10);
    EXPECT_TRUE(visible.picture.data->page->IsUploaded());
    EXPECT_FALSE(distant.picture.data->page->IsUploaded());
}

TEST_F(DrawTest, ATouchPreloadsPicturesJustOutOfView) {
    AddImage(root, "test/near", {800, 0});
    AddImage(root, "test/far", {3000, 0});
    auto isLoaded = [](const char* picture) { return Picture::Find(picture).data->page->IsUploaded(); };
    TheInput().Down({0, 0});  // the player may be about to scroll
    TheStage().Step();
    for (int tries = 0; tries < 500 && !isLoaded("test/near"); ++tries) {
        CaptureFrame();
        SDL_Delay(10);
    }
    EXPECT_TRUE(isLoaded("test/near"));
    EXPECT_FALSE(isLoaded("test/far"));
    TheInput().CancelTouches();
}

// Tiny pictures are drawn with mipmaps. Only a few mipmaps are made per frame: otherwise the game would stall when
// all pictures of a screen grow from nothing at the same time.
TEST_F(DrawTest, RedrawsTinyPicturesUntilTheirMipmapsExist) {
    for (const char* picture : {"test/panel", "test/near", "test/far"})
        AddImage(root, picture, {}).node().scale = {0.01f, 0.01f};
    int frames = 0;
    while (frames < 20 && TheWindow().DrawIfChanged()) ++frames;
    EXPECT_GT(frames, 1);
    EXPECT_LT(frames, 8);
}

TEST_F(DrawTest, UnknownPicturesAreLoggedWithTheClosestName) {
    EXPECT_FALSE(Picture::Find("test/dott"));
    auto errors = TakeLoggedErrors();
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("test/dot"), std::string::npos);
}
