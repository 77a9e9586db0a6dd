/*
 * Builds the landscape of one world when its node is created. OnCreate reads the map file, sets
 * the size and origin from it and then calls the Show methods, which add nodes below the scenery.
 * Their order matters twice: it decides what lies in front of what, and the restaurants must exist
 * before the walker and the moving objects, because ParentForFigureAt searches the places already
 * spawned. Rules loaded through Fields decide which of the listed objects move.
 */
#include "worldmap/MapLand.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Image.h"
#include "state/Restaurants.h"
#include "ui_fx/TravelLoop.h"
#include "worldmap/Fireworks.h"
#include "worldmap/MerryGoRound.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/Stroll.h"

REGISTER_COMPONENT(MapLand);

namespace {
constexpr float TileWidth = 1024;
constexpr Vec2 TopLeft{-640, 360};  // of the landscape; the origin is the centre of its leftmost 1280 x 720 units
// People, smoke and steam within this horizontal distance of a restaurant are visible only while it is open.
constexpr float MaxDistanceFromDoor = 260;

float Float(const Json& number, double fallback = 0) { return static_cast<float>(number.Number(fallback)); }
Vec2 ReadVec2(const Json& list) { return {Float(list[size_t{0}]), Float(list[size_t{1}])}; }
Vec2 ReadPosition(const Json& object) { return {Float(object["x"]), Float(object["y"])}; }
}  // namespace

void MapLand::OnCreate() {
    auto file = TheDevice().AssetFolder() / ("maps/map" + std::to_string(world) + ".json");
    Json map = Json::Parse(ReadFile(file).value_or(""));
    if (map.IsNull()) throw std::runtime_error(file.string() + " is missing or damaged");
    float width = Float(map["map"]["width"]), left = Float(map["map"]["left"]);
    node().size = {width, Float(map["map"]["height"])};
    // `left` is the x of the landscape's left edge. With a width of 2560 and a left edge at -640,
    // the pivot is 640 / 2560 = 0.25, so x = 0 lies a quarter of the way across. Vertically, the
    // origin is in the middle.
    node().pivot = scenery->Parent()->anchor = {-left / width, 0.5f};  // puts the origin where the map file has it

    // Rounded up, so that a last, partly used tile still covers the right edge: 2560 / 1024 = 2.5
    // gives 3 tiles.
    int tiles = static_cast<int>(std::ceil(width / TileWidth));
    ShowTiles("back", tiles);
    ShowObjects(map["clouds"]);
    ShowFireworks(map["fireworks"]);
    ShowTiles("land", tiles);
    ShowTram(map["tram"]);  // behind the houses
    ShowRestaurants(map["landmarks"]);
    ShowWalker(map["walker"]);
    ShowObjects(map["moving"]);
    // "nodes" are the levels on the path, not scene nodes.
    for (const Json& level : map["nodes"].Items()) levelPositions.push_back(ReadPosition(level));
    // The truck is optional: a map screen without one leaves the reference empty.
    if (cupcakeTruck) cupcakeTruck->position = ReadPosition(map["cupcakeTruck"]);
}

void MapLand::ShowTiles(const char* layer, int count) {
    Node& tiles = scenery->AddChild(layer);
    // All tiles share this position. The pivot of each picture puts it beside the previous one.
    tiles.position = TopLeft;
    // The numbers in the picture names start at 1, as in "map1/map/back-1".
    for (int tile = 1; tile <= count; ++tile)
        tiles.AddChild("tile").Add<Image>().SetPicture("map" + std::to_string(world) + "/map/" + layer + "-" +
                                                       std::to_string(tile));
}

void MapLand::ShowRestaurants(const Json& landmarks) {
    // A landmark needs a restaurant with both this world and this theme. One without a match adds
    // nothing to the map.
    for (const Json& landmark : landmarks.Items())
        for (const Restaurant& restaurant : Restaurants)
            if (restaurant.world == world && restaurant.theme == landmark["restaurant"].Text()) {
                Node& place = TheStage().Spawn("map/restaurant", *scenery);
                place.position = ReadPosition(landmark);
                place.Get<RestaurantPlace>()->SetRestaurant(restaurant, Float(landmark["scale"], 1));
            }
}

void MapLand::ShowWalker(const Json& walker) {
    if (walker.IsNull()) return;
    Vec2 from = ReadPosition(walker["from"]), to = ReadPosition(walker["to"]);
    // Only the starting point decides about the parent. A walker who starts near a restaurant is
    // hidden along with its guests, however far the walk leads.
    auto* stroll = TheStage().Spawn("map/walker", ParentForFigureAt(from)).Get<Stroll>();
    SetMapPosition(stroll->node(), from);
    // The offset is relative to the start: a walk from x = 100 to x = 300 gives 200.
    stroll->offset = to - from;
    stroll->seconds = Float(walker["seconds"], 5);
}

void MapLand::ShowTram(const Json& tram) {
    if (tram.IsNull()) return;
    Node& node = scenery->AddChild("tram");
    const float scale = Float(tram["scale"], 1);
    node.scale = {scale, scale};
    node.Add<Image>().SetPicture("map" + std::to_string(world) + "/parts/" + tram["part"].Text());
    auto& travel = node.Add<TravelLoop>();
    travel.from = ReadPosition(tram["from"]);
    travel.to = ReadPosition(tram["to"]);
    travel.seconds = Float(tram["seconds"], 40);
    travel.delay = 4;
    travel.comesBack = true;
    travel.turnsRound = false;
}

void MapLand::ShowFireworks(const Json& rockets) {
    if (rockets.Items().empty()) return;
    const std::string parts = "map" + std::to_string(world) + "/parts/", risingRocket = "firework-rise";
    auto& fireworks = scenery->AddChild("fireworks").Add<Fireworks>();
    fireworks.risingRocket = Picture::Find(parts + risingRocket);
    // All rockets share one rising picture, which was looked up above. The entries of the list
    // supply the picture, place and scale of each explosion.
    for (const Json& rocket : rockets.Items())
        if (rocket["part"].Text() != risingRocket)  // skips the picture of the rising rocket
            fireworks.rockets.push_back({Picture::Find(parts + rocket["part"].Text()), ReadPosition(rocket),
                                         Float(rocket["scale"], 1)});
}

void MapLand::ShowObjects(const Json& objects) {
    Ref<Node> carrier;  // a Ferris wheel, for example; the next objects of the same name are its cabins
    std::vector<Ref<Node>> merryGoRound;
    for (const Json& object : objects.Items()) {
        std::string name = object["name"].Text(), figure = object["figure"].Text();
        // The first matching rule wins, so a rule with a longer prefix must precede one whose
        // prefix is the beginning of it.
        auto rule = std::ranges::find_if(movementRules, [&](const MovementRule& candidate) {
            return name.starts_with(candidate.namePrefix);
        });
        bool moves = rule != movementRules.end(), isCarried = carrier && carrier->name == name;
        bool fades = moves && rule->movement.fadesWhileRising;  // like smoke and steam
        bool mayBelongToRestaurant = !figure.empty() || fades;  // it does if one is near, see ParentForFigureAt
        Vec2 position = ReadVec2(object["at"]);
        Node& node = (isCarried               ? *carrier
                      : mayBelongToRestaurant ? ParentForFigureAt(position)
                                              : *scenery)
                         .AddChild(name);
        // This must follow AddChild, since the conversion depends on the parent, which may be a
        // carrier or a restaurant's guests instead of the scenery.
        SetMapPosition(node, position);
        node.scale = ReadVec2(object["scale"]);
        if (figure.empty()) {
            node.Add<Image>().SetPicture(object["picture"].Text());
        } else {
            auto& guest = node.Add<Skeleton>();
            guest.SetFigure(figure);
            std::string clip = "idle-" + object["pose"].Text();
            // A figure without a clip for its pose falls back to the plain "idle" clip.
            guest.Play(guest.HasClip(clip) ? clip : "idle");
        }
        if (moves && rule->isMerryGoRound) {
            // Parts of a merry-go-round get no motion of their own; they are collected here and
            // moved by one component, added after the loop.
            merryGoRound.emplace_back(&node);
        } else if (moves) {
            Movement& movement = node.Add<IdleMotion>().movement = rule->movement;
            if (isCarried) movement.turnSpeed = -movement.turnSpeed;  // stays upright while the carrier turns
        }
        // An object with another name ends the group: it becomes the carrier itself or clears it.
        // The cabins must therefore follow their wheel directly in the map file. Cabins leave the
        // carrier as it is, so any number can follow.
        if (!isCarried) carrier = moves && rule->firstCarriesOthers ? &node : nullptr;
    }
    // A ride needs a column, a roof and at least one horse. Of five parts, the first is the
    // column, the next three are horses and the last is the roof. All of them are handled as a
    // single ride, even if several rules set the flag.
    if (merryGoRound.size() < 3) return;
    // The map file lists the column first, then the horses, then the roof.
    auto& ride = merryGoRound.back()->Add<MerryGoRound>();
    ride.column = merryGoRound.front();
    ride.horses.assign(merryGoRound.begin() + 1, merryGoRound.end() - 1);
}

void MapLand::SetMapPosition(Node& node, Vec2 position) const {
    // Goes through canvas coordinates, so a figure keeps its place on the map even if its parent
    // is moved or scaled.
    node.SetCanvasPosition(scenery->ToCanvas() * position);
}

// Compares only x and takes the first restaurant in range, not the nearest. A restaurant at x =
// 500 claims figures between 240 and 760, with both limits excluded. The positions can be compared
// directly because the places are children of the scenery.
Node& MapLand::ParentForFigureAt(Vec2 position) const {
    for (auto* restaurant : scenery->GetAll<RestaurantPlace>())
        if (std::abs(restaurant->node().position.x - position.x) < MaxDistanceFromDoor && restaurant->guests)
            return *restaurant->guests;
    return *scenery;
}

void MapLand::MovementRule::Fields(FieldList& f) {
    f("name", namePrefix);
    f("together", firstCarriesOthers);
    f("goesRound", isMerryGoRound);
    // The movement's settings are read from the same list as the rule's own, so their names must
    // not clash with the three above.
    movement.Fields(f);
}

void MapLand::Fields(FieldList& f) {
    f("world", world);
    f("scenery", scenery);
    f("truck", cupcakeTruck);
    f("moves", movementRules);
}
