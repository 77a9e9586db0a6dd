#include "resort/Island.h"

#include <algorithm>

#include "app/Packs.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/draw/Layers.h"
#include "platform/draw/Picture.h"

namespace {
constexpr const char* SpriteFolder = "resort/sprites/";

float ToFloat(const Json& number, double fallback = 0) { return static_cast<float>(number.Number(fallback)); }

// In the file, positions are in metres, and the y axis points up.
Vec2 ReadPosition(const Json& json) {
    constexpr float UnitsPerMetre = 45;
    constexpr Vec2 IslandCentre{24, 14};
    return (Vec2{ToFloat(json["x"]), ToFloat(json["y"])} - IslandCentre) * UnitsPerMetre;
}

std::string SpritePath(const Json& name) { return name.IsNull() ? "" : SpriteFolder + name.Text(); }

ResortPiece ReadPiece(const Json& json) {
    ResortPiece piece;
    int id = static_cast<int>(json["id"].Int());
    static_cast<Job&>(piece) = Missions::FindJob(id);  // sets only the fields that ResortPiece inherits from Job
    piece.id = id;  // FindJob() returns a job with id 0 if there is none for this piece
    piece.position = ReadPosition(json);
    piece.oldPicture = SpritePath(json["worn"]);
    piece.preview = SpritePath(json["preview"]);
    piece.icon = SpritePath(json["icon"]);
    piece.jobTextKey = json["text"].Text();
    // "comes" says how the rebuilt piece appears. By default, it drops from above.
    std::string reveal = json["comes"].Text();
    piece.reveal = reveal == "chosen"    ? ResortPiece::Reveal::ChooseStyle
                   : reveal == "cleared" ? ResortPiece::Reveal::ClearPlants
                                         : ResortPiece::Reveal::Drop;
    // The parts use three of the drawing layers, which are named after what they hold in a restaurant.
    for (const Json& part : json["parts"].Items()) {
        std::string layer = part["layer"].Text();
        piece.parts.push_back({SpritePath(part["picture"]), ReadPosition(part),
                               layer == "ground" ? Layer::Street
                               : layer == "flat" ? Layer::Floor
                                                 : Layer::Guests});
    }
    return piece;
}

Island::Plant ReadPlant(const Json& json) {
    float scale = ToFloat(json["scale"], 1);
    return {SpritePath(json["sprite"]), ReadPosition(json), {json["mirrored"].Bool() ? -scale : scale, scale}};
}
}  // namespace

std::string PackName(int number) { return "resort" + std::to_string(number); }

std::string StyledPicture(const std::string& picture, int style) {
    return picture + "_" + std::to_string(style);
}

// Some pieces borrow pictures from another area. They still wait for their own pack, because the ground that replaces the
// thicket around them is in there. Checks only style 1, because one pack contains all styles of a piece.
bool ResortPiece::IsDownloaded() const {
    return Packs::IsInstalled(PackName(pack)) && !parts.empty() &&
           std::ranges::all_of(parts, [](const Part& part) {
               return static_cast<bool>(Picture::TryFind(StyledPicture(part.picture, 1)));
           });
}

Island Island::Read(const std::filesystem::path& file) {
    Island island;
    Json root = Json::Parse(ReadFile(file).value_or(""));
    if (root["items"].Items().empty()) LogError(file.string() + " is missing or damaged");
    for (const Json& item : root["items"].Items()) island.pieces.push_back(ReadPiece(item));
    for (const Json& plant : root["scenery"].Items()) island.scenery.push_back(ReadPlant(plant));
    for (const Json& json : root["trees"].Items()) {
        Thicket& thicket = island.thickets.emplace_back(Thicket{static_cast<int>(json["item"].Int()), {}});
        for (const Json& plant : json["plants"].Items()) thicket.plants.push_back(ReadPlant(plant));
    }
    for (const Json& json : root["downloads"].Items())
        island.downloadButtons.push_back({static_cast<int>(json["pack"].Int()), ReadPosition(json)});
    return island;
}

const ResortPiece* Island::FindPiece(int id) const {
    auto found = std::ranges::find(pieces, id, &ResortPiece::id);
    return found == pieces.end() ? nullptr : &*found;
}
