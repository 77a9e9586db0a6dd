#include "platform/skeleton/Figures.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <utility>

#include "platform/base/Log.h"
#include "platform/base/Names.h"
#include "platform/device/Device.h"
#include "platform/draw/Pictures.h"

using nlohmann::json;

namespace {
struct FigureData {
    json data;                                           // the content of skeletons.json
    std::map<std::string, Figure, std::less<>> figures;  // the figures used so far
    // Aliases are names for pictures, such as "happy" or "cup-full". "-": no alias.
    std::map<std::string, int, std::less<>> aliasIds{{"-", 0}};
    std::map<int, Picture> sharedPictures;  // the default picture for each alias; a bone can have its own

    FigureData() {
        auto path = TheDevice().AssetFolder() / "skeletons.json";
        try {
            std::ifstream file(path);
            data = json::parse(file);
            // Doesn't call Figures::AliasId, because that needs the finished FigureData.
            for (auto& [alias, picture] : data.at("pictures").items())
                sharedPictures[aliasIds.emplace(alias, aliasIds.size()).first->second] =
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

const json& ChildOrEmpty(const json& data, const char* name) {
    static const json empty = json::object();
    auto found = data.find(name);
    return found == data.end() ? empty : *found;
}

// The index in FigurePose::values for "torso.turn", for example; nullopt if there is no such bone or channel.
std::optional<size_t> ChannelIndex(const Figure& figure, std::string_view name) {
    // In the order of FigurePose::Channel.
    static constexpr std::string_view channels[]{"turn", "x", "y", "scale", "sx", "sy", "alpha", "z"};
    auto dot = name.rfind('.');
    int bone = figure.FindBone(name.substr(0, dot));
    auto channel = std::ranges::find(channels, name.substr(dot + 1));
    if (bone < 0 || channel == std::end(channels)) return {};
    return static_cast<size_t>(bone * FigurePose::ChannelCount + (channel - std::begin(channels)));
}

// Each keyframe is [time, value, ease]. The ease applies to the change from the previous keyframe to this one.
// Without an ease, the value jumps at that time.
template <class T>
std::vector<Keyframe<T>> ReadKeys(const json& track, const std::function<T(const json&)>& readValue) {
    std::vector<Keyframe<T>> keys;
    for (const json& key : track)
        keys.push_back(
            {key[0], readValue(key[1]), key.size() > 2 ? EaseNamed(key[2].get<std::string>()) : Ease::Hold});
    return keys;
}

using PoseValues = std::map<size_t, float>;  // by ChannelIndex
PoseValues ReadPose(const Figure& figure, const std::string& name) {
    PoseValues values;
    if (name == "-") return values;  // keeps the pose of the lower layers, see ReadClip
    for (auto& [key, value] : TheData().data["poses"].at(name).items())
        if (auto index = ChannelIndex(figure, key)) values[*index] = value;
    return values;
}

// The changes from each pose to the next. Loops return from the last pose to the first; other clips stay in the
// last pose. The ease of a keyframe still applies to the change that leads to its pose.
std::vector<Keyframe<std::vector<FigureClip::PoseChange>>> ReadPoseChanges(const Figure& figure,
                                                                           const json& track, bool loop) {
    auto keys = ReadKeys<PoseValues>(track, [&](const json& name) { return ReadPose(figure, name); });
    std::vector<Keyframe<std::vector<FigureClip::PoseChange>>> poses;
    for (size_t i = 0; i < keys.size(); ++i) {
        const PoseValues &from = keys[i].value, &to = keys[i + 1 < keys.size() ? i + 1 : loop ? 0 : i].value;
        std::set<size_t> changedIndexes;  // of the values that at least one of the two poses sets
        for (const PoseValues* pose : {&from, &to})
            for (auto& [index, value] : *pose) changedIndexes.insert(index);
        auto valueAt = [](const PoseValues& values, size_t index) {
            auto value = values.find(index);
            return value == values.end() ? NAN : value->second;  // NAN: the value from the lower layers
        };
        std::vector<FigureClip::PoseChange> changes;
        for (size_t index : changedIndexes)
            changes.push_back({index, valueAt(from, index), valueAt(to, index)});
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
        if (auto index = ChannelIndex(figure, name))
            layer.offsetTracks.push_back(
                {*index, ReadKeys<float>(track, [](const json& value) { return value.get<float>(); })});
    for (auto& [name, track] : ChildOrEmpty(data, "pictures").items())
        if (int bone = figure.FindBone(name); bone >= 0)
            layer.pictureTracks.push_back({static_cast<size_t>(bone), ReadKeys<int>(track, [](const json& alias) {
                                               return Figures::AliasId(alias.get<std::string>());
                                           })});
    for (const json& event : ChildOrEmpty(data, "events"))  // [time, name, bone]
        layer.events.push_back(
            {event[0], event[1], event.size() > 2 ? figure.FindBone(event[2].get<std::string>()) : -1});
    return layer;
}

// The clips that this one is based on (`on` in the file) become its lower layers. `speed` in the file changes only
// these layers, not the clip's own; `size` changes both.
FigureClip ReadClip(const Figure& figure, const json& data) {
    FigureClip clip;
    clip.duration = std::max(0.01f, data.value("time", 0.0f));  // not 0, because Skeleton divides by it
    clip.groundSpeed = data.value("pace", 0.0f);
    clip.loop = data.value("loop", false);
    float speed = data.value("speed", 1.0f), amplitude = data.value("size", 1.0f);  // `size` of the movements
    for (const json& name : ChildOrEmpty(data, "on"))
        if (const FigureClip* base = figure.FindClip(name.get<std::string>()))
            for (FigureClip::Layer layer : base->layers) {
                layer.speed *= speed;
                layer.amplitude *= amplitude;
                clip.layers.push_back(std::move(layer));
            }
    clip.layers.push_back(ReadLayer(figure, data));
    clip.layers.back().amplitude = amplitude;
    for (auto& layer : clip.layers)
        for (auto& track : layer.pictureTracks)
            clip.animatesFace |= static_cast<int>(track.bone) == figure.faceBone;
    return clip;
}

// Makes a clip that the file lacks, such as "idle-clap", from the clip "idle", which lasts 3.2 s, and the pose
// "clap".
std::optional<json> IdleClipInPose(std::string_view name) {
    constexpr std::string_view Prefix = "idle-";
    if (!name.starts_with(Prefix)) return {};
    std::string pose(name.substr(Prefix.size()));
    if (!TheData().data["poses"].contains(pose)) return {};
    return json{{"time", 3.2}, {"loop", true}, {"on", {"idle"}}, {"pose", {{0, pose, "soft"}}}};
}

// "hand-far" for "hand-near" and the other way round. Bones in the middle keep their name.
std::string OnOtherSide(std::string bone) {
    if (bone.ends_with("near")) return bone.replace(bone.size() - 4, 4, "far");
    if (bone.ends_with("far")) return bone.replace(bone.size() - 3, 3, "near");
    return bone;
}

Figure ReadFigure(std::string_view name, const json& data) {
    auto findPicture = [](const json& pictureName) { return Picture::TryFind(pictureName.get<std::string>()); };
    Figure figure;
    figure.name = name;
    figure.clipFamily = data["clips"];
    for (const json& boneJson : data["bones"]) {
        FigureBone bone;
        bone.name = boneJson["name"];
        bone.nameId = Figures::AliasId(bone.name);
        if (boneJson.contains("parent")) bone.parent = figure.FindBone(boneJson["parent"].get<std::string>());
        bone.position = {boneJson["at"][0], boneJson["at"][1]};
        if (boneJson["at"].size() > 2) bone.scale = boneJson["at"][2];
        if (boneJson.contains("pivot")) bone.pivot = {boneJson["pivot"][0], boneJson["pivot"][1]};
        bone.z = boneJson.value("z", 0.0f);
        if (boneJson.contains("picture")) bone.pictures.fill(findPicture(boneJson["picture"]));
        // Nine-slice pictures have their anchor in the centre, but the file measures `pivot` from the upper left.
        if (auto* picture = bone.pictures[0].data; picture && picture->isNineSlice)
            bone.pivot -= picture->bounds.size * Vec2{0.5f, -0.5f};
        // Index 0 is the picture without an upgrade level.
        for (size_t i = 0; boneJson.contains("levels") && i < 3; ++i)
            bone.pictures[i + 1] = findPicture(boneJson["levels"][i]);
        // The file calls aliases `words`.
        for (auto& [alias, pictureName] : ChildOrEmpty(boneJson, "words").items())
            bone.aliasPictures[Figures::AliasId(alias)] = findPicture(pictureName);
        figure.bones.push_back(std::move(bone));
        for (int channel = 0; channel < FigurePose::ChannelCount; ++channel) {
            bool isFactor = channel >= FigurePose::Scale && channel <= FigurePose::Alpha;
            figure.restPose.values.push_back(isFactor ? 1.0f : 0.0f);
        }
    }
    for (size_t i = 0; i < figure.bones.size(); ++i) {
        const int twin = figure.FindBone(OnOtherSide(figure.bones[i].name));
        figure.bones[i].twin = twin < 0 ? i : static_cast<size_t>(twin);
    }
    figure.restPose.pictureAliases.resize(figure.bones.size());
    figure.faceBone = figure.FindBone("face");
    if (data.contains("manner")) {  // how children or old people move
        const json& manner = TheData().data["manners"][data["manner"].get<std::string>()];
        figure.clipSpeed = manner.value("speed", 1.0f);
        figure.amplitude = manner.value("size", 1.0f);
        for (auto& [clip, replacement] : ChildOrEmpty(manner, "instead").items())
            figure.clipOverrides[clip] = replacement;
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
    if (clip.starts_with("lv") && clip.size() > 2)
        newClip.pictureLevel = std::clamp(clip[2] - '0', 0, 3);  // "lv2-idle"
    return &preparedClips.emplace(clip, std::move(newClip)).first->second;
}

FigurePose Figure::Mirrored(const FigurePose& pose) const {
    FigurePose mirrored = pose;
    for (size_t i = 0; i < bones.size(); ++i) {
        float* values = &mirrored.values[i * FigurePose::ChannelCount];
        std::copy_n(&pose.values[bones[i].twin * FigurePose::ChannelCount], FigurePose::ChannelCount, values);
        values[FigurePose::Turn] *= -1;
        values[FigurePose::X] *= -1;
    }
    return mirrored;
}

Picture Figure::PictureOf(size_t boneIndex, int alias, int level) const {
    const FigureBone& bone = bones[boneIndex];
    if (alias == 0) return bone.pictures[static_cast<size_t>(level)];
    if (auto ownPicture = bone.aliasPictures.find(alias); ownPicture != bone.aliasPictures.end())
        return ownPicture->second;
    auto shared = TheData().sharedPictures.find(alias);
    return shared == TheData().sharedPictures.end() ? Picture{} : shared->second;
}

const Figure* Figures::Find(std::string_view name) {
    FigureData& figureData = TheData();
    if (auto cached = figureData.figures.find(name); cached != figureData.figures.end())
        return &cached->second;
    const json& figuresJson = figureData.data["figures"];
    if (figuresJson.contains(name))
        return &figureData.figures.emplace(name, ReadFigure(name, figuresJson[std::string(name)])).first->second;
    std::vector<std::string> known;
    for (auto& [figureName, data] : figuresJson.items()) known.push_back(figureName);
    LogError("there is no figure " + std::string(name) + SpellingHint(name, known));
    return nullptr;
}

int Figures::AliasId(std::string_view alias) {
    auto& ids = TheData().aliasIds;
    return ids.emplace(alias, static_cast<int>(ids.size())).first->second;
}
