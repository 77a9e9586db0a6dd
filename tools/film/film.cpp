// Draws figures and effects frame by frame, as the game plays them:
//   film OUT.png ROW...
// A row is SUBJECT:CLIP[+ACTION...][@BONE=WORD,...] as in tools/art/player.js, whose film strips it should match:
//   chef:walk-1-hand+reach@held-near=donut   granny:sitting-sad   fryer:lv2-working@food=raw   effect:confetti
#include <cstdio>
#include <cstdlib>

#include "platform/device/Window.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Particles.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"

namespace {
constexpr int Width = 250, Height = 400, Frames = 10;
constexpr float Floor = -100;  // where the figures stand, on the canvas

struct Wall : Component {
    void Draw(Painter& painter) override {
        painter.DrawTriangles({{-640, -360}, {640, -360}, {640, 360}, {-640, -360}, {640, 360}, {-640, 360}},
                              Color::Hex("#fff0d6"));
        painter.DrawTriangles(
            {{-640, -360}, {640, -360}, {640, Floor}, {-640, -360}, {640, Floor}, {-640, Floor}},
            Color::Hex("#f9d9ab"));
    }
};

std::vector<std::string> Split(const std::string& text, char separator) {
    std::vector<std::string> parts{""};
    for (char one : text)
        if (one == separator) parts.emplace_back();
        else parts.back() += one;
    return parts;
}

// Puts the subject of a row on the stage and returns the length of its clip in seconds.
float StartRow(Node& node, const std::string& row) {
    auto fields = Split(row, '@'), subject = Split(fields[0], ':');
    if (subject.size() != 2) throw std::runtime_error(row + " is not SUBJECT:CLIP");
    auto clips = Split(subject[1], '+');
    if (subject[0] == "effect") return Burst(clips[0], node, node.CanvasPosition() + Vec2{0, 50}), 1.4f;
    auto& figure = node.Add<Skeleton>();
    figure.SetFigure(subject[0]);
    for (size_t i = 1; i < fields.size(); ++i)
        for (auto& one : Split(fields[i], ',')) {
            auto bone = Split(one, '=');
            const Figure* data = Figures::Find(subject[0]);
            figure.Swap(bone[0], data->PictureOf(0, Figures::WordId(bone.at(1)), 0));
        }
    figure.Play(clips[0]);
    figure.Restart();
    float length = figure.Duration(clips[0]);
    for (size_t i = 1; i < clips.size(); ++i) {
        if (i == 1) length = 0;
        length = std::max(length, figure.Duration(clips[i]));
        figure.PlayAction(clips[i]);
    }
    return length;
}

void Paste(const Pixels& photo, Pixels& film, int column, int row) {
    int left = (photo.width - Width) / 2, top = photo.height / 2 - static_cast<int>(Floor) + 40 - Height;
    for (int y = 0; y < Height; ++y) {
        auto* from = &photo.rgba[static_cast<size_t>(((top + y) * photo.width + left) * 4)];
        std::copy_n(from, Width * 4,
                    &film.rgba[static_cast<size_t>(((row * Height + y) * Frames + column) * Width * 4)]);
    }
}
}

int main(int count, char** words) try {
    if (count < 3) throw std::runtime_error("film OUT.png SUBJECT:CLIP[+ACTION][@BONE=WORD] ...");
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    TheWindow().Open(1280, 720);
    Stage& stage = TheStage();
    stage.Root().AddChild("wall").Add<Wall>();
    Pixels film{Width * Frames, Height * (count - 2), {}};
    film.rgba.resize(static_cast<size_t>(film.width * film.height * 4));
    for (int row = 0; row < count - 2; ++row) {
        Node& node = stage.Root().AddChild("figure");
        node.position = {0, Floor};
        float length = StartRow(node, words[row + 2]);
        for (double start = stage.gameTime, frame = 0; frame < Frames; ++frame) {
            while (stage.gameTime < start + length * frame / Frames - 1e-6) stage.Step();
            Paste(TheWindow().Photograph(), film, static_cast<int>(frame), row);
        }
        node.Remove();
        stage.Step();
    }
    return SavePng(film, words[1]) ? 0 : throw std::runtime_error(std::string("cannot write ") + words[1]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
