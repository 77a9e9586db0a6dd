#include "resort/ManageResortItem.h"

#include <algorithm>
#include <string>

#include "app/AudioManage.h"
#include "platform/base/BoundingBox.h"
#include "platform/draw/Layers.h"
#include "platform/motion/Tween.h"
#include "platform/sound/Sound.h"
#include "platform/widgets/Image.h"
#include "popups/Parts.h"
#include "resort/ResortItemClick.h"

REGISTER_COMPONENT(ManageResortItem);

namespace {
constexpr float DropHeight = 31;
constexpr float DropSeconds = 0.5f;

// Parts further down on the island are nearer to the viewer and cover those behind them.
int OrderOf(Vec2 position) { return static_cast<int>(-position.y); }
}  // namespace

void ManageResortItem::SetPiece(const ResortPiece& newPiece) {
    piece = &newPiece;
    node().name = "piece-" + std::to_string(piece->id);
    node().position = piece->position;
    for (const ResortPiece::Part& part : piece->parts) {
        Node& partNode = node().AddChild("part");
        partNode.position = part.position - piece->position;
        partNode.layer = part.layer;
        const bool isUpright = part.layer == Layer::Guests;  // other parts lie flat on the ground
        partNode.order = isUpright ? OrderOf(part.position) : 0;
        partNode.Add<Image>();
        partNode.Add<ResortItemClick>();
        parts.emplace_back(&partNode);
    }
}

// Style 0: not rebuilt yet.
bool ManageResortItem::IsBuiltAndDownloaded() const {
    return Missions::Style(piece->id) > 0 && piece->IsDownloaded();
}

void ManageResortItem::loadSprite(int style) {
    if (!piece->IsDownloaded()) style = 0;
    // Before the piece is rebuilt, the old picture takes the place of the first part, and the others are inactive.
    for (size_t i = 0; i < parts.size(); ++i) {
        std::string picture = style > 0 ? StyledPicture(piece->parts[i].picture, style)
                              : i == 0  ? piece->oldPicture
                                        : "";
        const bool wasVisible = parts[i]->IsSelfActive();
        parts[i]->SetActive(!picture.empty());
        if (picture.empty()) continue;
        parts[i]->Get<Image>()->SetPicture(picture);
        if (!wasVisible) FadeIn(*parts[i]);
    }
}

void ManageResortItem::stopEffect() {
    for (auto& part : parts) {
        StopTweens(*part, "shimmer");
        part->colour = {};
    }
    if (sparkles) sparkles->Remove();
}

void ManageResortItem::Drop() {
    for (size_t i = 0; i < parts.size(); ++i) {
        if (piece->parts[i].layer == Layer::Street) continue;  // the paving stays below what stands on it
        Vec2 finalPosition = piece->parts[i].position - piece->position;
        StopTweens(*parts[i], "drop");
        parts[i]->position = finalPosition + Vec2{0, DropHeight};
        Animate(*parts[i]).MoveTo(finalPosition).Over(DropSeconds).Ease(Ease::OutBack).Named("drop");
    }
}

// The preview of a style, while the player chooses one.
void ManageResortItem::playEffect() {
    stopEffect();
    Drop();
    const Color dim = Color::FromHex("#dcdcdc");
    for (auto& part : parts)
        Animate(*part)
            .ColourTo(dim)
            .Over(0.7f)
            .Delay(DropSeconds)
            .Loop(Forever, LoopKind::BackAndForth)
            .Named("shimmer");
    AddSparkles();
}

// Six stars appear around the piece, one after the other.
void ManageResortItem::AddSparkles() {
    // Fractions of the width and height; 0,0 is the middle of the lower edge.
    constexpr Vec2 Positions[]{{-0.55f, 0.95f}, {0.2f, 1.05f}, {0.6f, 0.75f},
                               {-0.62f, 0.5f},  {0.55f, 0.3f}, {-0.3f, 1.15f}};
    Rect bounds = PictureBounds();
    sparkles = &node().AddChild("sparkles");
    sparkles->layer = Layer::Bubbles;
    float delay = 0;
    for (Vec2 position : Positions) {
        Node& star = sparkles->AddChild("star");
        star.position = bounds.origin + Vec2{(position.x + 0.5f) * bounds.size.x, position.y * bounds.size.y};
        star.scale = {0, 0};
        star.Add<Image>().SetPicture("screens/parts/sparkle");
        Animate(star).ScaleTo(0.8f).TurnBy(40).Over(0.6f).Delay(delay += 0.2f).Loop(Forever, LoopKind::BackAndForth);
    }
}

// The reveal of a piece that has just been rebuilt.
void ManageResortItem::playEffect2() {
    stopEffect();
    Drop();
    playFirework(0.3f);
}

void ManageResortItem::playFirework(float delay) { Run(Fireworks(delay)); }

Task ManageResortItem::Fireworks(float delay) {
    constexpr float MusicPauseSeconds = 4.4f, CheerDelaySeconds = 0.45f, IntervalSeconds = 0.25f, MaxY = 10;
    constexpr Vec2 Offsets[]{{-80, 40}, {75, 90},    {0, 150},
                             {120, 20}, {-130, 110}, {30, 60}};  // from the top of the piece
    co_await Seconds(delay);
    TheSound().SetMusicPaused(true);
    After(MusicPauseSeconds, "music", [] { TheSound().SetMusicPaused(false); });
    AudioManage::PlayDecorate();
    After(CheerDelaySeconds, "cheer", &AudioManage::PlayCongrat);
    Rect bounds = PictureBounds();
    Vec2 top{bounds.Centre().x, bounds.origin.y + bounds.size.y};
    // Above a tall house, the fireworks would be behind the top bar or outside the screen. So `top` is moved down
    // until it is no higher than MaxY on the canvas.
    const Matrix toCanvas = node().ToCanvas();
    top.y -= std::max(0.0f, (toCanvas * top).y - MaxY) / toCanvas.d;  // d: vertical scale
    int colour = 0;
    for (Vec2 offset : Offsets) {
        AddFirework(colour++ % 3 + 1, top + offset);
        co_await Seconds(IntervalSeconds);
    }
}

void ManageResortItem::AddFirework(int colour, Vec2 position) {
    Node& firework = node().AddChild("firework");
    firework.layer = Layer::Bubbles;
    firework.position = position;
    firework.scale = {0.2f, 0.2f};
    firework.Add<Image>().SetPicture("resort/panel/firework-" + std::to_string(colour));
    Animate(firework).ScaleTo(1.7f).Over(0.9f).Ease(Ease::OutCubic);
    Animate(firework).FadeAllTo(0).Over(0.4f).Delay(0.6f).Then([&firework] { firework.Remove(); });
}

Rect ManageResortItem::PictureBounds() const {
    BoundingBox box;
    for (auto& part : parts)
        if (part->IsSelfActive())
            box.Add(Matrix{1, 0, 0, 1, part->position.x, part->position.y}, part->Get<Image>()->picture.Bounds());
    return box.ToRect();
}
