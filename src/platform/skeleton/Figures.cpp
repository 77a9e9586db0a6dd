#include "platform/skeleton/Figures.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/draw/Pictures.h"

using nlohmann::json;

namespace {
struct FigureData {
    json data;
    std::map<std::string, Figure, std::less<>> figures;  // those used so far
    std::map<std::string, int, std::less<>> aliasIds{{"-", 0}};
    std::map<int, Picture> sharedPictures;  // shared pictures, by word

    FigureData() {
        auto path = TheDevice().AssetFolder() / "skeletons.json";
        try {
            std::ifstream file(path);
            data = json::parse(file);
            for (auto& [word, picture] : data.at("pictures").items())
                sharedPictures[aliasIds.emplace(word, aliasIds.size()).first->second] =
                    Picture::TryFind(picture.get<std::string>());
        } catch (const json::exception& error) {
            LogError(path.string() + ": " + error.what());
            data = {{"figures", json::object()}};
        }
    }
};

FigureData& TheData() {
    static FigureData figureData;
    return figureData;
}

const json& ChildOrEmpty(const json& data, const char* name) {  // an empty object if missing
    static const json empty = json::object();
    auto found = data.find(name);
    return found == data.end() ? empty : *found;
}

// The index in FigurePose::values for a name like "torso.turn"; nullopt if the figure has no such bone.
std::optional<size_t> ChannelIndex(const Figure& figure, std::string_view name) {
    static constexpr std::string_view values[]{"turn", "x", "y", "scale", "sx", "sy", "alpha", "z"};
    auto dot = name.rfind('.');
    int bone = figure.FindBone(name.substr(0, dot));
    auto value = std::ranges::find(values, name.substr(dot + 1));
    if (bone < 0 || value == std::end(values)) return {};
    return static_cast<size_t>(bone * FigurePose::Count + (value - std::begin(values)));
}

template <class T>
std::vector<Keyframe<T>> Keys(const json& track, const std::function<T(const json&)>& value) {
    std::vector<Keyframe<T>> keys;
    for (const json& key : track)
        keys.push_back(
            {key[0], value(key[1]), key.size() > 2 ? EaseNamed(key[2].get<std::string>()) : Ease::Hold});
    return keys;
}

using PoseValues = std::map<size_t, float>;
PoseValues ReadPose(const Figure& figure, const std::string& name) {
    PoseValues values;
    if (name == "-") return values;
    for (auto& [key, value] : TheData().data["poses"].at(name).items())
        if (auto place = ChannelIndex(figure, key)) values[*place] = value;
    return values;
}

// The changes from each pose to the next. After the last pose, a loop returns to the first; other clips stay there.
std::vector<Keyframe<std::vector<FigureClip::PoseChange>>> ReadPoseChanges(const Figure& figure,
                                                                           const json& track, bool loop) {
    auto keys = Keys<PoseValues>(track, [&](const json& name) { return ReadPose(figure, name); });
    std::vector<Keyframe<std::vector<FigureClip::PoseChange>>> poses;
    for (size_t i = 0; i < keys.size(); ++i) {
        const PoseValues &from = keys[i].value, &to = keys[i + 1 < keys.size() ? i + 1 : loop ? 0 : i].value;
        PoseValues named = from;
        named.insert(to.begin(), to.end());
        auto valueAt = [](const PoseValues& values, size_t place) {
            auto value = values.find(place);
            return value == values.end() ? NAN : value->second;
        };
        std::vector<FigureClip::PoseChange> changes;
        for (auto& [place, value] : named)
            changes.push_back({place, valueAt(from, place), valueAt(to, place)});
        poses.push_back({keys[i].time, std::move(changes), keys[i].ease});
    }
    return poses;
}

FigureClip::Layer ReadLayer(const Figure& figure, const json& data) {
    FigureClip::Layer layer;
    layer.duration = data.value("time", 0.0f);
    layer.loop = data.value("loop", false) && layer.duration > 0;
    if (data.contains("pose")) layer.poseChanges = ReadPoseChanges(figure, data["pose"], layer.loop);
    for (auto& [name, track] : ChildOrEmpty(data, "moves").items())
        if (auto place = ChannelIndex(figure, name))
            layer.offsetTracks.push_back(
                {*place, Keys<float>(track, [](const json& value) { return value.get<float>(); })});
    for (auto& [name, track] : ChildOrEmpty(data, "pictures").items())
        if (int bone = figure.FindBone(name); bone >= 0)
            layer.pictureTracks.push_back({static_cast<size_t>(bone), Keys<int>(track, [](const json& word) {
                                               return Figures::WordId(word.get<std::string>());
                                           })});
    for (const json& event : ChildOrEmpty(data, "events")) {
        auto bone = [&](size_t i) {
            return event.size() > i ? figure.FindBone(event[i].get<std::string>()) : -1;
        };
        layer.events.push_back({event[0], event[1], bone(2), bone(3)});
    }
    return layer;
}

// A clip consists of the clips it is based on, played at its speed and size, and then its own tracks.
FigureClip ReadClip(const Figure& figure, const json& data) {
    FigureClip clip;
    clip.duration = std::max(0.01f, data.value("time", 0.0f));
    clip.groundSpeed = data.value("pace", 0.0f);
    clip.loop = data.value("loop", false);
    float speed = data.value("speed", 1.0f), size = data.value("size", 1.0f);
    for (const json& name : ChildOrEmpty(data, "on"))
        if (const FigureClip* below = figure.FindClip(name.get<std::string>()))
            for (FigureClip::Layer layer : below->layers) {
                layer.speed *= speed;
                layer.amplitude *= size;
                clip.layers.push_back(std::move(layer));
            }
    clip.layers.push_back(ReadLayer(figure, data));
    clip.layers.back().amplitude = size;
    for (auto& layer : clip.layers)
        for (auto& show : layer.pictureTracks)
            clip.animatesFace |= static_cast<int>(show.bone) == figure.faceBone;
    return clip;
}

// Makes "idle-present" from the clip "idle" and the pose "present".
std::optional<json> IdleClipInPose(std::string_view name) {
    constexpr std::string_view Prefix = "idle-";
    if (!name.starts_with(Prefix)) return {};
    std::string pose(name.substr(Prefix.size()));
    if (!TheData().data["poses"].contains(pose)) return {};
    return json{{"time", 3.2}, {"loop", true}, {"on", {"idle"}}, {"pose", {{0, pose, "soft"}}}};
}

Figure ReadFigure(std::string_view name, const json& data) {
    auto picture = [](const json& pictureName) { return Picture::TryFind(pictureName.get<std::string>()); };
    Figure figure;
    figure.name = name;
    figure.clipFamily = data["clips"];
    for (const json& boneJson : data["bones"]) {
        FigureBone bone;
        bone.name = boneJson["name"];
        bone.aliasId = Figures::WordId(bone.name);
        if (boneJson.contains("parent")) bone.parent = figure.FindBone(boneJson["parent"].get<std::string>());
        bone.position = {boneJson["at"][0], boneJson["at"][1]};
        if (boneJson["at"].size() > 2) bone.scale = boneJson["at"][2];
        if (boneJson.contains("pivot")) bone.pivot = {boneJson["pivot"][0], boneJson["pivot"][1]};
        bone.z = boneJson.value("z", 0.0f);
        if (boneJson.contains("picture")) bone.pictures.fill(picture(boneJson["picture"]));
        // Drawings measure panels from the upper left corner, the game from the centre.
        if (auto* panel = bone.pictures[0].data; panel && panel->sliced)
            bone.pivot -= panel->bounds.size * Vec2{0.5f, -0.5f};
        for (size_t i = 0; boneJson.contains("levels") && i < 3; ++i)
            bone.pictures[i + 1] = picture(boneJson["levels"][i]);
        for (auto& [word, drawing] : ChildOrEmpty(boneJson, "words").items())
            bone.aliasPictures[Figures::WordId(word)] = picture(drawing);
        figure.bones.push_back(std::move(bone));
        for (int value = 0; value < FigurePose::Count; ++value)
            figure.restPose.values.push_back(value >= FigurePose::Scale && value <= FigurePose::Alpha ? 1.0f
                                                                                                      : 0.0f);
    }
    figure.restPose.pictureAliases.resize(figure.bones.size());
    figure.faceBone = figure.FindBone("face");
    if (data.contains("manner")) {
        const json& manner = TheData().data["manners"][data["manner"].get<std::string>()];
        figure.clipSpeed = manner.value("speed", 1.0f);
        figure.amplitude = manner.value("size", 1.0f);
        for (auto& [clip, other] : ChildOrEmpty(manner, "instead").items())
            figure.clipOverrides[clip] = other;
    }
    return figure;
}
}

int Figure::FindBone(std::string_view bone) const {
    auto found = std::ranges::find(bones, bone, &FigureBone::name);
    return found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

const FigureClip* Figure::FindClip(std::string_view clip) const {
    if (auto cached = preparedClips.find(clip); cached != preparedClips.end()) return &cached->second;
    const json& family = TheData().data["clips"][clipFamily];
    std::optional<json> data =
        family.contains(clip) ? std::optional(family[std::string(clip)]) : IdleClipInPose(clip);
    if (!data) return nullptr;
    FigureClip newClip = ReadClip(*this, *data);
    if (clip.starts_with("lv") && clip.size() > 2) newClip.level = std::clamp(clip[2] - '0', 0, 3);
    return &preparedClips.emplace(clip, std::move(newClip)).first->second;
}

Picture Figure::PictureOf(size_t boneIndex, int word, int level) const {
    const FigureBone& bone = bones[boneIndex];
    if (word == 0) return bone.pictures[static_cast<size_t>(level)];
    if (auto ownPicture = bone.aliasPictures.find(word); ownPicture != bone.aliasPictures.end())
        return ownPicture->second;
    auto shared = TheData().sharedPictures.find(word);
    return shared == TheData().sharedPictures.end() ? Picture{} : shared->second;
}

const Figure* Figures::Find(std::string_view name) {
    FigureData& figureData = TheData();
    if (auto known = figureData.figures.find(name); known != figureData.figures.end()) return &known->second;
    const json& all = figureData.data["figures"];
    if (all.contains(name))
        return &figureData.figures.emplace(name, ReadFigure(name, all[std::string(name)])).first->second;
    std::vector<std::string> known;
    for (auto& [one, data] : all.items()) known.push_back(one);
    LogError("there is no figure " + std::string(name) + Hint(name, known));
    return nullptr;
}

int Figures::WordId(std::string_view word) {
    auto& words = TheData().aliasIds;
    return words.emplace(word, static_cast<int>(words.size())).first->second;
}
