#include "resort/Island.h"

#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Picture.h"

namespace {
constexpr const char* Sprites = "resort/sprites/";

float ToFloat(const Json& number, double otherwise = 0) {
    return static_cast<float>(number.Number(otherwise));
}

// The file has positions in metres from the lower left corner of the island.
Vec2 ReadPosition(const Json& json) {
    constexpr float Metre = 45;
    constexpr Vec2 Centre{24, 14};
    return (Vec2{ToFloat(json["x"]), ToFloat(json["y"])} - Centre) * Metre;
}

std::string Sprite(const Json& name) { return name.IsNull() ? "" : Sprites + name.Text(); }

Decoration ReadPiece(const Json& json) {
    Decoration piece;
    int id = static_cast<int>(json["id"].Int());
    static_cast<Job&>(piece) = Missions::Find(id);
    piece.id = id;
    piece.position = ReadPosition(json);
    piece.worn = Sprite(json["worn"]);
    piece.preview = Sprite(json["preview"]);
    piece.icon = Sprite(json["icon"]);
    piece.text = json["text"].Text();
    std::string arrival = json["comes"].Text(), layer;
    piece.arrival = arrival == "chosen"    ? Decoration::Arrival::Chosen
                    : arrival == "cleared" ? Decoration::Arrival::Cleared
                                           : Decoration::Arrival::Falls;
    for (const Json& part : json["parts"].Items()) {
        layer = part["layer"].Text();
        piece.parts.push_back({Sprite(part["picture"]), ReadPosition(part),
                               layer == "ground" ? Layer::Street
                               : layer == "flat" ? Layer::Floor
                                                 : Layer::Guests});
    }
    return piece;
}

Island::Plant ReadPlant(const Json& json) {
    float size = ToFloat(json["scale"], 1);
    return {Sprite(json["sprite"]), ReadPosition(json), {json["mirrored"].Bool() ? -size : size, size}};
}
}  // namespace

std::string StyledPicture(const std::string& part, int style) { return part + "_" + std::to_string(style); }

bool Decoration::IsInstalled() const {
    return !parts.empty() && std::ranges::all_of(parts, [](const Part& part) {
        return static_cast<bool>(Picture::TryFind(StyledPicture(part.picture, 1)));
    });
}

Island Island::Read(const std::filesystem::path& file) {
    Island island;
    Json all = Json::Parse(ReadFile(file).value_or(""));
    if (all["items"].Items().empty()) LogError(file.string() + " is missing or damaged");
    for (const Json& item : all["items"].Items()) island.pieces.push_back(ReadPiece(item));
    for (const Json& plant : all["scenery"].Items()) island.scenery.push_back(ReadPlant(plant));
    for (const Json& json : all["trees"].Items()) {
        Thicket& thicket = island.thickets.emplace_back(Thicket{static_cast<int>(json["item"].Int()), {}});
        for (const Json& plant : json["plants"].Items()) thicket.plants.push_back(ReadPlant(plant));
    }
    for (const Json& json : all["downloads"].Items())
        island.downloads.push_back({static_cast<int>(json["pack"].Int()), ReadPosition(json)});
    return island;
}

const Decoration* Island::Piece(int id) const {
    auto found = std::ranges::find(pieces, id, &Decoration::id);
    return found == pieces.end() ? nullptr : &*found;
}
