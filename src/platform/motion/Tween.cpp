#include "platform/motion/Tween.h"

#include "platform/scene/Stage.h"
#include "platform/widgets/Image.h"

namespace {
// clang-format off
enum class What { X, Y, By, Canvas, Jump, Path, Scale, Size, Turn, TurnBy, Colour, Alpha, Opacity, Fill, Free };
// clang-format on

struct Change {  // of one value, from what it is when its stage begins
    What what;
    std::array<float, 4> to{};
    std::array<float, 4> from{};
    int more = -1;  // index into the tween's paths or calls
};

struct Part {  // of a tween: changes that run side by side
    Ref<Node> node;
    float delay = 0, length = 0;
    Ease ease = Ease::OutQuad;
    size_t first = 0, beyond = 0;  // its changes
    std::vector<std::function<void()>> then;
};

struct Running {
    int id;
    std::string name;
    std::vector<Part> parts;
    std::vector<Change> changes;
    std::vector<std::vector<Vec2>> paths;
    std::vector<std::function<void(float)>> calls;
    Time clock = Time::Game;
    int loops = 1;
    LoopKind loopKind = LoopKind::Restart;

    size_t part = 0;
    bool begun = false, backwards = false, over = false;
    float time = 0;  // in the part that runs
    uint64_t since = 0;
};

Vec2 OnPath(const std::vector<Vec2>& points, float part) {
    if (points.size() < 2) return points.empty() ? Vec2{} : points.front();
    float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(points.size() - 1);
    auto i = std::min(static_cast<size_t>(place), points.size() - 2);
    float t = place - static_cast<float>(i);
    Vec2 a = points[i ? i - 1 : 0], b = points[i], c = points[i + 1],
         d = points[std::min(i + 2, points.size() - 1)];
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) *
           0.5f;
}

class Tweens {
  public:
    Tweens() {
        TheStage().EachStep(Stage::Phase::Motion, [this] { Step(); });
    }

    Running& Start(Node& node) {
        auto& tween = *all.emplace_back(std::make_unique<Running>());
        tween.id = ++lastId;
        tween.since = TheStage().steps;
        tween.parts.emplace_back().node = node;
        return tween;
    }

    Running* Find(int id) {
        for (auto one = all.rbegin(); one != all.rend(); ++one)  // asked mostly while it is being described
            if ((*one)->id == id) return (*one)->over ? nullptr : one->get();
        return nullptr;
    }

    template <class Call>
    void Each(const Node& node, std::string_view name, Call&& call) {
        for (size_t i = 0; i < all.size(); ++i) {  // grows while callbacks start others
            Running& tween = *all[i];
            if (!tween.over && (name.empty() || tween.name == name) && tween.parts[tween.part].node == &node)
                call(tween);
        }
    }

    void Finish(Running& tween) {
        tween.over = true;
        for (; tween.part < tween.parts.size(); ++tween.part, tween.begun = false) {
            Part& part = tween.parts[tween.part];
            if (!part.node) return;
            if (!tween.begun) Begin(tween, part);
            Apply(tween, part, 1);
            CallThen(tween, tween.part);
        }
    }

  private:
    void Step() {
        for (size_t i = 0, count = all.size(); i < count; ++i)
            if (Running& tween = *all[i]; !tween.over && tween.since != TheStage().steps) Advance(tween);
        std::erase_if(all, [](auto& one) { return one->over; });
    }

    void Advance(Running& tween) {
        float left = tween.clock == Time::Game ? TheStage().GameStep() : StepSeconds;
        while (!tween.over) {
            Part& part = tween.parts[tween.part];
            if (!part.node) return void(tween.over = true);
            float whole = part.delay + part.length;
            tween.time += left;
            constexpr float Hair = 1e-4f;
            if (tween.time + Hair < part.delay) return;
            if (!tween.begun) Begin(tween, part);
            float gone = tween.time - part.delay;
            float done = gone + Hair >= part.length ? 1 : std::max(0.0f, gone / part.length);
            Apply(tween, part, tween.backwards ? 1 - done : done);
            if (done < 1) return;
            left = std::max(0.0f, tween.time - whole);
            Next(tween);
            if (left <= Hair) return;
        }
    }

    void Next(Running& tween) {
        size_t done = tween.part;
        tween.time = 0;
        bool last = tween.backwards ? tween.part == 0 : tween.part + 1 == tween.parts.size();
        if (!last) {
            tween.part = tween.backwards ? tween.part - 1 : tween.part + 1;
            if (!tween.backwards) tween.begun = false;
        } else if (tween.loops != Forever && --tween.loops <= 0) {
            tween.over = true;
        } else if (tween.loopKind == LoopKind::BackAndForth) {
            tween.backwards = !tween.backwards;
        } else {
            tween.part = 0;  // from the same values again
        }
        if (!tween.backwards || last) CallThen(tween, done);
    }

    static void CallThen(Running& tween, size_t part) {
        auto calls = tween.parts[part].then;  // a copy: they may stop or finish this very tween
        for (auto& call : calls) Stage::Guard(tween.parts[part].node.Get(), call);
    }

    static void Begin(Running& tween, Part& part) {
        tween.begun = true;
        Node& node = *part.node;
        for (size_t i = part.first; i < part.beyond; ++i) {
            Change& change = tween.changes[i];
            auto& from = change.from;
            switch (change.what) {
                case What::X: from[0] = node.at.x; break;
                case What::Y: from[0] = node.at.y; break;
                case What::By:
                case What::Jump: from[0] = node.at.x, from[1] = node.at.y; break;
                case What::Canvas: {
                    Vec2 place = node.PlaceOnCanvas();
                    from[0] = place.x, from[1] = place.y;
                    break;
                }
                case What::Path:
                    tween.paths[static_cast<size_t>(change.more)].front() =
                        change.to[0] > 0 ? node.PlaceOnCanvas() : node.at;
                    break;
                case What::Scale: from[0] = node.scale.x, from[1] = node.scale.y; break;
                case What::Size: from[0] = node.size.x, from[1] = node.size.y; break;
                case What::Turn:
                case What::TurnBy: from[0] = node.rotation; break;
                case What::Colour: from = {node.colour.r, node.colour.g, node.colour.b, node.colour.a}; break;
                case What::Alpha: from[0] = node.colour.a; break;
                case What::Opacity: from[0] = node.opacity; break;
                case What::Fill: from[0] = node.Get<Image>() ? node.Get<Image>()->amount : 0; break;
                case What::Free: from[0] = change.to[1]; break;
            }
        }
    }

    static void Apply(Running& tween, Part& part, float done) {
        Node& node = *part.node;
        float t = EaseAt(part.ease, done);
        for (size_t i = part.first; i < part.beyond; ++i) {
            const Change& change = tween.changes[i];
            auto now = [&](size_t k) { return Mix(change.from[k], change.to[k], t); };
            switch (change.what) {
                case What::X: node.at.x = now(0); break;
                case What::Y: node.at.y = now(0); break;
                case What::By:
                    node.at = Vec2{change.from[0], change.from[1]} + Vec2{change.to[0], change.to[1]} * t;
                    break;
                case What::Canvas: node.SetPlaceOnCanvas({now(0), now(1)}); break;
                case What::Jump: {
                    float hop = done * change.to[3], in = hop - std::floor(std::min(hop, change.to[3] - 1e-4f));
                    node.at = {now(0), now(1) + change.to[2] * 4 * in * (1 - in)};
                    break;
                }
                case What::Path: {
                    auto& points = tween.paths[static_cast<size_t>(change.more)];
                    Vec2 place = change.to[1] > 0 ? OnPath(points, t) : Straight(points, t);
                    if (change.to[0] > 0) node.SetPlaceOnCanvas(place);
                    else node.at = place;
                    break;
                }
                case What::Scale: node.scale = {now(0), now(1)}; break;
                case What::Size: node.size = {now(0), now(1)}; break;
                case What::Turn: node.rotation = now(0); break;
                case What::TurnBy: node.rotation = change.from[0] + change.to[0] * t; break;
                case What::Colour: node.colour = {now(0), now(1), now(2), now(3)}; break;
                case What::Alpha: node.colour.a = now(0); break;
                case What::Opacity: node.opacity = now(0); break;
                case What::Fill:
                    if (auto* image = node.Get<Image>()) image->amount = now(0);
                    break;
                case What::Free:
                    Stage::Guard(&node, [&] { tween.calls[static_cast<size_t>(change.more)](now(0)); });
                    break;
            }
        }
    }

    static Vec2 Straight(const std::vector<Vec2>& points, float t) {
        float place = t * static_cast<float>(points.size() - 1);
        auto i = std::clamp(static_cast<int>(place), 0, static_cast<int>(points.size()) - 2);
        return Mix(points[static_cast<size_t>(i)], points[static_cast<size_t>(i) + 1],
                   place - static_cast<float>(i));
    }

    std::vector<std::unique_ptr<Running>> all;
    int lastId = 0;
};

Tweens& TheTweens() {
    static Tweens tweens;
    return tweens;
}

void Add(int id, What what, std::array<float, 4> to, int more = -1) {
    Running* tween = TheTweens().Find(id);
    if (!tween) return;
    Change change;
    change.what = what, change.to = to, change.more = more;
    tween->changes.push_back(change);
    tween->parts.back().beyond = tween->changes.size();
}
Part* LastPart(int id) {
    Running* tween = TheTweens().Find(id);
    return tween ? &tween->parts.back() : nullptr;
}
}

Tween Animate(Node& node) {
    Tween tween;
    tween.id = TheTweens().Start(node).id;
    return tween;
}

Tween& Tween::MoveTo(Vec2 at) { return MoveToX(at.x).MoveToY(at.y); }
Tween& Tween::MoveToX(float x) { return Add(id, What::X, {x}), *this; }
Tween& Tween::MoveToY(float y) { return Add(id, What::Y, {y}), *this; }
Tween& Tween::MoveBy(Vec2 way) { return Add(id, What::By, {way.x, way.y}), *this; }
Tween& Tween::MoveToCanvas(Vec2 place) { return Add(id, What::Canvas, {place.x, place.y}), *this; }
Tween& Tween::JumpTo(Vec2 at, float height, int jumps) {
    return Add(id, What::Jump, {at.x, at.y, height, static_cast<float>(std::max(1, jumps))}), *this;
}
Tween& Tween::Along(std::vector<Vec2> points, bool smooth) {
    if (Running* tween = TheTweens().Find(id); tween && !points.empty()) {
        points.insert(points.begin(), Vec2{});  // where it stands when this stage begins
        tween->paths.push_back(std::move(points));
        Add(id, What::Path, {0, smooth ? 1.0f : 0.0f}, static_cast<int>(tween->paths.size()) - 1);
    }
    return *this;
}
Tween& Tween::Along(std::string_view path) {
    Running* tween = TheTweens().Find(id);
    Node* way = TheStage().Find(path);
    if (!way) throw std::runtime_error("there is no path " + std::string(path));
    if (!tween) return *this;
    std::vector<Vec2> points{{}};
    for (Node* point : way->Children()) points.push_back(point->PlaceOnCanvas());
    tween->paths.push_back(std::move(points));
    return Add(id, What::Path, {1, 1}, static_cast<int>(tween->paths.size()) - 1), *this;
}
Tween& Tween::ScaleTo(float scale) { return ScaleTo(Vec2{scale, scale}); }
Tween& Tween::ScaleTo(Vec2 scale) { return Add(id, What::Scale, {scale.x, scale.y}), *this; }
Tween& Tween::SizeTo(Vec2 size) { return Add(id, What::Size, {size.x, size.y}), *this; }
Tween& Tween::TurnTo(float degrees) { return Add(id, What::Turn, {degrees}), *this; }
Tween& Tween::TurnBy(float degrees) { return Add(id, What::TurnBy, {degrees}), *this; }
Tween& Tween::ColourTo(Color colour) {
    return Add(id, What::Colour, {colour.r, colour.g, colour.b, colour.a}), *this;
}
Tween& Tween::FadeTo(float alpha) { return Add(id, What::Alpha, {alpha}), *this; }
Tween& Tween::FadeAllTo(float opacity) { return Add(id, What::Opacity, {opacity}), *this; }
Tween& Tween::FillTo(float amount) { return Add(id, What::Fill, {amount}), *this; }
Tween& Tween::Value(float from, float to, std::function<void(float)> each) {
    if (Running* tween = TheTweens().Find(id)) {
        tween->calls.push_back(std::move(each));
        Add(id, What::Free, {to, from}, static_cast<int>(tween->calls.size()) - 1);
    }
    return *this;
}

Tween& Tween::Over(float seconds) {
    if (Part* part = LastPart(id)) part->length = seconds;
    return *this;
}
Tween& Tween::Delay(float seconds) {
    if (Part* part = LastPart(id)) part->delay = seconds;
    return *this;
}
Tween& Tween::Ease(::Ease ease) {
    if (Part* part = LastPart(id)) part->ease = ease;
    return *this;
}
Tween& Tween::Then(std::function<void()> done) {
    if (Part* part = LastPart(id)) part->then.push_back(std::move(done));
    return *this;
}
Tween& Tween::Next() {
    Part* part = LastPart(id);
    return part && part->node ? Next(*part->node) : *this;
}
Tween& Tween::Next(Node& node) {
    if (Running* tween = TheTweens().Find(id)) {
        Part next;
        next.node = node;
        next.first = next.beyond = tween->changes.size();
        tween->parts.push_back(std::move(next));
    }
    return *this;
}
Tween& Tween::Loop(int times, LoopKind kind) {
    if (Running* tween = TheTweens().Find(id)) tween->loops = times, tween->loopKind = kind;
    return *this;
}
Tween& Tween::RealTime() {
    if (Running* tween = TheTweens().Find(id)) tween->clock = Time::Real;
    return *this;
}
Tween& Tween::Named(std::string_view name) {
    if (Running* tween = TheTweens().Find(id)) tween->name = name;
    return *this;
}

bool Tween::IsRunning() const { return TheTweens().Find(id) != nullptr; }
void Tween::Stop() {
    if (Running* tween = TheTweens().Find(id)) tween->over = true;
}
void Tween::Finish() {
    if (Running* tween = TheTweens().Find(id)) TheTweens().Finish(*tween);
}

void StopTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& tween) { tween.over = true; });
}
void FinishTweens(const Node& node, std::string_view name) {
    TheTweens().Each(node, name, [](Running& tween) { TheTweens().Finish(tween); });
}
bool HasTweens(const Node& node) {
    bool any = false;
    TheTweens().Each(node, {}, [&](Running&) { any = true; });
    return any;
}
