/*
 * Reads skeletons.json once and turns its texts into figures and clips that play without comparing
 * texts. FindFigure builds a figure's bones and rest pose on the first request. FindClip then
 * compiles the clips it is asked for, and PictureOf looks up pictures, each into a cache inside
 * the figure. Clip::Apply writes a clip's values at one moment into a Pose, after the clips that
 * lie below it. Clips point into these caches and into the book's set of words, so entries must
 * stay in place, which std::map and std::set ensure.
 */
#include "platform/skeleton/SkeletonBook.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <numbers>
#include <set>

#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"

namespace skeleton {
namespace {
using Data = nlohmann::json;

struct Book {
    Data data;
    std::map<std::string, Figure, std::less<>> figures;
    std::map<std::string, Manner> manners;
    std::set<std::string> words;  // keeps them, so that they compare by place

    Book() {
        auto path = TheDevice().AssetFolder() / "skeletons.json";
        std::ifstream file(path);
        if (!file) {
            LogError("there are no skeletons: " + path.string());
            return;
        }
        data = Data::parse(file);
        for (auto& [name, manner] : data["manners"].items()) {
            Manner& one = manners[name];
            one.speed = manner.value("speed", 1.0f);
            one.size = manner.value("size", 1.0f);
            if (manner.contains("instead"))
                for (auto& [clip, other] : manner["instead"].items()) one.instead[clip] = other;
        }
    }

    // Gives equal texts the same address, so that PictureOf can use the pointer as a cache key.
    // "-" gives null, with which Clip::Apply keeps the picture from the clips below.
    const std::string* Word(const std::string& word) {
        return word == "-" ? nullptr : &*words.insert(word).first;
    }
};

Book& TheBook() {
    static Book book;
    return book;
}

constexpr std::string_view Standing = "idle-";
// In the order of `Value`, because PlaceOf uses the index as the offset within a bone.
constexpr std::string_view ValueNames[]{"turn", "x", "y", "scale", "sx", "sy", "alpha", "z"};
// In the order of `Ease`, because EaseOf casts the index.
constexpr std::string_view EaseNames[]{"linear",  "soft",     "in",     "out",
                                       "in-back", "out-back", "spring", "hold"};

// The ease is the optional third element of a key. An unknown name gives a value past `Hold`, for
// which At returns `f` unchanged.
Ease EaseOf(const Data& key) {
    auto found = std::ranges::find(EaseNames, key.size() > 2 ? key[2].get<std::string>() : "soft");
    return static_cast<Ease>(found - std::begin(EaseNames));
}

float At(Ease ease, float f) {
    // Swings back before it moves on: at t = 0.5 it gives 0.25 * (1.35 - 1.7) = -0.0875. OutBack
    // mirrors it and overshoots to 1.0875 there.
    auto inBack = [](float t) { return t * t * (2.7f * t - 1.7f); };
    switch (ease) {
        case Ease::Linear: return f;
        case Ease::Soft: return (1 - std::cos(std::numbers::pi_v<float> * f)) / 2;
        case Ease::In: return f * f;
        case Ease::Out: return f * (2 - f);
        case Ease::InBack: return inBack(f);
        case Ease::OutBack: return 1 - inBack(1 - f);
        case Ease::Spring: return 1 - std::cos(f * 3.5f * std::numbers::pi_v<float>) * (1 - f) * (1 - f);
        // Stays on the earlier key until the time of the next one is reached.
        case Ease::Hold: return 0;
    }
    return f;
}

// The keys around a moment and how far it is between them. A loop runs on from its last key to its first.
template <class Keys>
float Around(const Keys& keys, float t, float length, bool loop, size_t& a, size_t& b) {
    // Becomes the first key after `t`, so the keys must be sorted by time.
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= t) ++next;
    // Without a loop, the first key also holds before its time, and the last one after it.
    if (!loop && (next == 0 || next == keys.size())) {
        a = b = next ? next - 1 : 0;
        return 0;
    }
    a = next ? next - 1 : keys.size() - 1;
    b = next == keys.size() ? 0 : next;
    // Where the loop wraps, a round is added. With length 2, keys at 0.5 and 1.5 and t = 0.25, the
    // span is 0.5 - 1.5 + 2 = 1 and 0.25 - 1.5 + 2 = 0.75 of it is gone. The ease is that of the
    // key being approached.
    float span = keys[b].time - keys[a].time + (keys[b].time <= keys[a].time ? length : 0);
    float gone = t - keys[a].time + (t < keys[a].time ? length : 0);
    return span > 0 ? At(keys[b].ease, gone / span) : 0;
}

// "torso.turn" as a place in a pose; none for bones this figure has not.
int PlaceOf(const Figure& figure, const std::string& name) {
    // For bone 3, "sx" is at 3 * 8 + 4 = 28.
    auto dot = name.rfind('.');
    int bone = figure.Find(name.substr(0, dot));
    auto value = std::ranges::find(ValueNames, name.substr(dot + 1));
    if (bone < 0 || value == std::end(ValueNames)) return -1;
    return bone * Count + static_cast<int>(value - std::begin(ValueNames));
}

// Resolves a pose once per figure and drops values of bones that the figure lacks. An unknown pose
// becomes an empty list, which changes nothing when applied.
const std::vector<std::pair<size_t, float>>& NamedPose(const Figure& figure, const std::string& name) {
    auto [place, fresh] = figure.poses.try_emplace(name);
    if (fresh && TheBook().data["poses"].contains(name))
        for (auto& [key, value] : TheBook().data["poses"][name].items())
            if (int at = PlaceOf(figure, key); at >= 0) place->second.emplace_back(at, value.get<float>());
    return place->second;
}

Clip Compile(const Figure& figure, const Data& data) {
    Clip clip;
    clip.time = data.value("time", 0.0f);
    clip.loop = data.value("loop", false);
    clip.pace = data.value("pace", 0.0f);
    clip.speed = data.value("speed", 1.0f);
    clip.size = data.value("size", 1.0f);
    // FindClip compiles the clips below first. They must not lead back to this one, which enters
    // `compiled` only when it is complete.
    if (data.contains("on"))
        for (auto& name : data["on"])
            if (const Clip* below = figure.FindClip(name.get<std::string>())) clip.on.push_back(below);
    if (data.contains("pose"))
        for (auto& key : data["pose"])
            clip.poses.push_back({key[0], &NamedPose(figure, key[1]), EaseOf(key)});
    if (data.contains("moves"))
        for (auto& [name, keys] : data["moves"].items()) {
            int place = PlaceOf(figure, name);
            // Figures with different bones can share a clip: tracks for a bone that this figure
            // lacks are left out.
            if (place < 0) continue;
            Track track{static_cast<size_t>(place), {}};
            for (auto& key : keys) track.keys.push_back({key[0], key[1], EaseOf(key)});
            clip.moves.push_back(std::move(track));
        }
    if (data.contains("pictures"))
        for (auto& [name, keys] : data["pictures"].items()) {
            int bone = figure.Find(name);
            if (bone < 0) continue;
            PictureTrack track{static_cast<size_t>(bone), {}};
            for (auto& key : keys) track.keys.emplace_back(key[0].get<float>(), TheBook().Word(key[1]));
            clip.pictures.push_back(std::move(track));
        }
    if (data.contains("events"))
        for (auto& event : data["events"])
            clip.events.push_back({event[0], event[1], event.size() > 2 ? event[2].get<std::string>() : "root"});
    return clip;
}
}

// Works in layers: the clips below come first, then named poses replace values, then moves are
// added to the result. `from` is the strength handed down. It scales moves but not poses: with
// size 0.5 here and 0.5 in a clip below, that clip's moves have a quarter of their strength.
// `speed` changes the time of the clips below, not that of this clip's own keys.
void Clip::Apply(float at, Pose& pose, float from) const {
    float whole = from * size;
    for (const Clip* below : on) below->Apply(at * speed, pose, whole);
    // A clip that doesn't loop stays at its end. The test for `time > 0` keeps fmod from dividing
    // by zero.
    float t = loop && time > 0 ? std::fmod(at, time) : std::min(at, time);
    size_t a, b;
    if (!poses.empty()) {
        float f = Around(poses, t, time, loop, a, b);
        const auto &first = *poses[a].pose, &second = *poses[b].pose;
        auto in = [](const auto& one, size_t place) {
            return std::ranges::find(one, place, &std::pair<size_t, float>::first);
        };
        for (auto& [place, value] : first) {
            // A value that only the first pose names fades towards what the layers below have set,
            // so read that before overwriting it.
            float under = pose.values[place];
            auto other = in(second, place);
            pose.values[place] = Mix(value, other == second.end() ? under : other->second, f);
        }
        // Values that only the second pose names fade in from the layers below. The loop above
        // hasn't touched them, so they still hold what those layers set.
        if (&first != &second)
            for (auto& [place, value] : second)
                if (in(first, place) == first.end()) pose.values[place] = Mix(pose.values[place], value, f);
    }
    for (const Track& track : moves) {
        float f = Around(track.keys, t, time, loop, a, b);
        pose.values[track.place] += Mix(track.keys[a].value, track.keys[b].value, f) * whole;
    }
    for (const PictureTrack& track : pictures) {
        // Before its first key, a loop still shows the last word of the round before. Each track
        // needs at least one key.
        const std::string* word = track.keys.back().second;  // of a loop
        if (!loop) word = nullptr;
        for (auto& [since, shown] : track.keys)
            if (since <= t) word = shown;
        if (word) pose.pictures[track.bone] = word;
    }
}

// The clip's own pace wins; otherwise it follows from the first clip below. A pace of 100 there,
// at speed 1.5 and size 0.8, gives 120.
float Clip::Pace() const {
    if (pace > 0 || on.empty()) return pace;
    return on.front()->Pace() * speed * size;
}

int Figure::Find(std::string_view bone) const {
    auto found = std::ranges::find(bones, bone, &Bone::name);
    return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

// Compiles a clip on first use and returns the same address from then on. Unknown names aren't
// remembered, so they are looked up again each time.
const Clip* Figure::FindClip(std::string_view name) const {
    if (auto found = compiled.find(name); found != compiled.end()) return &found->second;
    const Data& family = TheBook().data["clips"][clips];
    Clip clip;
    if (auto data = family.find(std::string(name)); data != family.end()) {
        clip = Compile(*this, *data);
    } else if (std::string pose(name.substr(std::min(name.size(), Standing.size())));
               name.starts_with(Standing) && TheBook().data["poses"].contains(pose)) {
        // Needs an "idle" clip in the same family. The pose replaces the values it names, and the
        // others keep the motion of "idle".
        clip.on.push_back(FindClip("idle"));  // "idle-present": breathes in that pose
        clip.time = clip.on.front()->time;
        clip.loop = true;
        clip.poses.push_back({0, &NamedPose(*this, pose), Ease::Soft});
    } else {
        return nullptr;
    }
    return &compiled.insert_or_assign(std::string(name), std::move(clip)).first->second;
}

// A word is looked up among the bone's own words, then among the shared pictures, and otherwise
// taken as the name of a picture itself. Empty results are cached too.
Picture Figure::PictureOf(size_t bone, const std::string* word) const {
    auto [place, fresh] = pictures.try_emplace({bone, word});
    if (!fresh) return place->second;
    const Bone& one = bones[bone];
    std::string name = one.picture;
    if (word) {
        auto own = one.words.find(*word);
        const Data& all = TheBook().data["pictures"];
        name = own != one.words.end() ? own->second
               : all.contains(*word)  ? all[*word].get<std::string>()
                                      : *word;
    }
    return place->second = name.empty() ? Picture{} : Picture::Find(name);
}

const Figure* FindFigure(std::string_view name) {
    Book& book = TheBook();
    if (auto known = book.figures.find(name); known != book.figures.end()) return &known->second;
    // Indexing null data would turn it into an object, and later calls would no longer notice that
    // nothing was loaded. So the null case gets a placeholder, which is never compared.
    auto data = book.data.is_null() ? Data::iterator() : book.data["figures"].find(std::string(name));
    if (book.data.is_null()) return nullptr;
    if (data == book.data["figures"].end()) {
        std::vector<std::string> known;
        for (auto& [one, what] : book.data["figures"].items()) known.push_back(one);
        LogError("there is no figure " + std::string(name) + Hint(name, known));
        return nullptr;
    }
    Figure& figure = book.figures[std::string(name)];
    figure.clips = (*data)["clips"];
    figure.manner = data->value("manner", "");
    for (auto& bone : (*data)["bones"]) {
        Bone one;
        one.name = bone["name"];
        // Finds only bones that are already in the list, so a parent must come before its
        // children. Otherwise the bone gets -1, like a root.
        one.parent = bone.contains("parent") ? figure.Find(bone["parent"].get<std::string>()) : -1;
        one.at = {bone["at"][0], bone["at"][1]};
        if (bone["at"].size() > 2) one.size = bone["at"][2];
        if (bone.contains("pivot")) one.pivot = {bone["pivot"][0], bone["pivot"][1]};
        one.z = bone.value("z", 0.0f);
        one.picture = bone.value("picture", "");
        if (bone.contains("words")) one.words = bone["words"].get<std::map<std::string, std::string>>();
        figure.bones.push_back(std::move(one));
        // Scales and alpha rest at 1, the rest at 0. Moves are added to this, so a "scale" move of
        // 0.1 gives 1.1.
        for (int value = 0; value < Count; ++value)
            figure.rest.values.push_back(value >= Scale && value <= Alpha ? 1.0f : 0.0f);
    }
    figure.rest.pictures.resize(figure.bones.size());
    return &figure;
}

// An unknown manner gets a default entry, with speed and size 1.
const Manner& MannerOf(const Figure& figure) { return TheBook().manners[figure.manner]; }
}
