// Draws film strips of figures and effects with the game's own animation code, ten frames in each row:
//   cmake --build --preset play --target film
//   build/play/film OUT.png ROW...
// ROW is SUBJECT:CLIP[+ACTION...][@BONE=ALIAS,...]. An action is a clip played on top of the first one.
// ALIAS names a picture: "pictures" in build/assets/skeletons.json lists them. Examples:
//   granny:sitting-sad
//   chef:walk-1-hand+reach@held-near=donut     walks with a donut in the near hand and reaches for something
//   fryer:lv2-working@food=raw
//   effect:confetti
// The strips should match those of tools/art/animation.js, the reference for all motion.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>
#include <string>
#include <vector>

#include "platform/device/Window.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Particles.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"

namespace {
constexpr int FrameWidth = 250, FrameHeight = 400, FrameCount = 10;
constexpr float Floor = -100;  // y of the figures' feet on the canvas

struct Background : Component {
    void Draw(Painter& painter) override {
        painter.DrawTriangles({{-640, -360}, {640, -360}, {640, 360}, {-640, -360}, {640, 360}, {-640, 360}},
                              Color::FromHex("#fff0d6"));
        painter.DrawTriangles(
            {{-640, -360}, {640, -360}, {640, Floor}, {-640, -360}, {640, Floor}, {-640, Floor}},
            Color::FromHex("#f9d9ab"));
    }
};

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts{""};
    for (char character : text)
        if (character == separator) parts.emplace_back();
        else parts.back() += character;
    return parts;
}

// Starts the clips of a row on a node and returns how many seconds to film.
float StartRow(Node& node, const std::string& row) {
    auto rowParts = Split(row, '@'), subjectAndClips = Split(rowParts[0], ':');
    if (subjectAndClips.size() != 2) throw std::runtime_error("expected SUBJECT:CLIP instead of " + row);
    const std::string& subject = subjectAndClips[0];
    auto clips = Split(subjectAndClips[1], '+');
    if (subject == "effect") {
        constexpr float EffectSeconds = 1.4f;
        Burst(clips[0], node, node.CanvasPosition() + Vec2{0, 50});
        return EffectSeconds;
    }
    auto& figure = node.Add<Skeleton>();
    figure.SetFigure(subject);
    for (size_t i = 1; i < rowParts.size(); ++i)
        for (auto& replacement : Split(rowParts[i], ',')) {
            auto boneAndPicture = Split(replacement, '=');
            constexpr int FirstBone = 0, NoUpgradeLevel = 0;
            // PictureOf() prefers a bone's own picture for an alias. The first bone has none, so this returns the
            // picture that all bones share.
            const int alias = Figures::AliasId(boneAndPicture.at(1));
            figure.SwapPicture(boneAndPicture[0],
                               Figures::Find(subject)->PictureOf(FirstBone, alias, NoUpgradeLevel));
        }
    figure.Play(clips[0]);
    figure.Restart();  // because an idle clip would otherwise begin at a random time
    float seconds = figure.Duration(clips[0]);
    for (size_t i = 1; i < clips.size(); ++i) {
        if (i == 1) seconds = 0;  // if there are actions, only they determine the length
        seconds = std::max(seconds, figure.Duration(clips[i]));
        figure.PlayAction(clips[i]);
    }
    return seconds;
}

// Copies the part of the screenshot around the figure into the film strip, with a margin of 40 pixels below its
// feet.
void CopyFrame(const Pixels& screenshot, Pixels& strip, int column, int row) {
    int left = (screenshot.width - FrameWidth) / 2;
    int top = screenshot.height / 2 - static_cast<int>(Floor) + 40 - FrameHeight;
    for (int y = 0; y < FrameHeight; ++y) {
        int source = (top + y) * screenshot.width + left;
        int target = ((row * FrameHeight + y) * FrameCount + column) * FrameWidth;
        std::copy_n(&screenshot.rgba[static_cast<size_t>(source * 4)], FrameWidth * 4,
                    &strip.rgba[static_cast<size_t>(target * 4)]);
    }
}
}

int main(int argumentCount, char** arguments) try {
    if (argumentCount < 3)
        throw std::runtime_error("Usage: film OUT.png SUBJECT:CLIP[+ACTION...][@BONE=ALIAS,...] ...");
    const std::string outputFile = arguments[1];
    const std::vector<std::string> rows(arguments + 2, arguments + argumentCount);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    TheWindow().Open(1280, 720);
    Stage& stage = TheStage();
    stage.Root().AddChild("background").Add<Background>();
    Pixels strip{FrameWidth * FrameCount, FrameHeight * static_cast<int>(rows.size()), {}};
    strip.rgba.resize(static_cast<size_t>(strip.width * strip.height * 4));
    for (int row = 0; row < static_cast<int>(rows.size()); ++row) {
        Node& node = stage.Root().AddChild("figure");
        node.position = {0, Floor};
        const double seconds = StartRow(node, rows[static_cast<size_t>(row)]);
        const double start = stage.gameTime;
        for (int frame = 0; frame < FrameCount; ++frame) {
            while (stage.gameTime < start + seconds * frame / FrameCount - 1e-6) stage.Step();
            CopyFrame(TheWindow().CaptureFrame(), strip, frame, row);
        }
        node.Remove();
        stage.Step();
    }
    if (!SavePng(strip, outputFile)) throw std::runtime_error("cannot write " + outputFile);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
