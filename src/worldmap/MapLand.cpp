#include "worldmap/MapLand.h"

#include "platform/base/Files.h"
#include "platform/device/Device.h"
#include "platform/scene/FieldList.h"
#include "platform/scene/Stage.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/widgets/Image.h"
#include "state/Restaurants.h"
#include "ui_fx/Travels.h"
#include "worldmap/Fireworks.h"
#include "worldmap/MerryGoRound.h"
#include "worldmap/RestaurantPlace.h"
#include "worldmap/Stroll.h"

REGISTER_COMPONENT(MapLand);

namespace {
constexpr float TileWidth = 1024;
constexpr float Doorstep = 260;  // guests this near belong to a restaurant

float Float(const Json& number, double fallback = 0) { return static_cast<float>(number.Number(fallback)); }
Vec2 ReadVec2(const Json& list) { return {Float(list[size_t{0}]), Float(list[size_t{1}])}; }
Vec2 ReadPlace(const Json& thing) { return {Float(thing["x"]), Float(thing["y"])}; }
}  // namespace

void MapLand::OnCreate() {
    auto file = TheDevice().AssetFolder() / ("maps/map" + std::to_string(world) + ".json");
    Json map = Json::Parse(ReadFile(file).value_or(""));
    if (map.IsNull()) throw std::runtime_error(file.string() + " is missing or damaged");
    float width = Float(map["map"]["width"]), left = Float(map["map"]["left"]);
    node().size = {width, Float(map["map"]["height"])};
    node().pivot = scenery->Parent()->anchor = {-left / width, 0.5f};  // level positions are canvas positions

    int tiles = static_cast<int>(std::ceil(width / TileWidth));
    ShowTiles("back", tiles);
    ShowThings(map["clouds"]);
    ShowFireworks(map["fireworks"]);
    ShowTiles("land", tiles);
    ShowTram(map["tram"]);  // behind the houses
    ShowRestaurants(map["landmarks"]);
    ShowWalker(map["walker"]);
    ShowThings(map["moving"]);
    for (const Json& level : map["nodes"].Items()) levels.push_back(ReadPlace(level));
    if (truck) truck->position = ReadPlace(map["cupcakeTruck"]);
}

void MapLand::ShowTiles(const char* layer, int count) {
    Node& tiles = scenery->AddChild(layer);
    tiles.position = {-640, 360};
    for (int tile = 1; tile <= count; ++tile)
        tiles.AddChild("tile").Add<Image>().Show("map" + std::to_string(world) + "/map/" + layer + "-" +
                                                 std::to_string(tile));
}

void MapLand::ShowRestaurants(const Json& landmarks) {
    for (const Json& landmark : landmarks.Items())
        for (const Restaurant& restaurant : Restaurants)
            if (restaurant.world == world && restaurant.theme == landmark["restaurant"].Text()) {
                Node& place = TheStage().Spawn("map/restaurant", *scenery);
                place.position = ReadPlace(landmark);
                place.Get<RestaurantPlace>()->SetRestaurant(restaurant, Float(landmark["scale"], 1));
            }
}

void MapLand::ShowWalker(const Json& walker) {
    Vec2 from = ReadPlace(walker["from"]), to = ReadPlace(walker["to"]);
    if (walker.IsNull()) return;
    auto* stroll = TheStage().Spawn("map/walker", RestaurantNear(from)).Get<Stroll>();
    Put(stroll->node(), from);
    stroll->way = to - from;
    stroll->seconds = Float(walker["seconds"], 5);
}

void MapLand::ShowTram(const Json& tram) {
    if (tram.IsNull()) return;
    Node& node = scenery->AddChild("tram");
    const float size = Float(tram["scale"], 1);
    node.scale = {size, size};
    node.Add<Image>().Show("map" + std::to_string(world) + "/parts/" + tram["part"].Text());
    auto& travel = node.Add<Travels>();
    travel.from = ReadPlace(tram["from"]), travel.to = ReadPlace(tram["to"]);
    travel.seconds = Float(tram["seconds"], 40);
    travel.waits = 4;
    travel.comesBack = true;
}

void MapLand::ShowFireworks(const Json& rockets) {
    if (rockets.Items().empty()) return;
    const std::string parts = "map" + std::to_string(world) + "/parts/", rise = "firework-rise";
    auto& fireworks = scenery->AddChild("fireworks").Add<Fireworks>();
    fireworks.rise = Picture::Find(parts + rise);
    for (const Json& rocket : rockets.Items())
        if (rocket["part"].Text() != rise)
            fireworks.rockets.push_back(
                {Picture::Find(parts + rocket["part"].Text()), ReadPlace(rocket), Float(rocket["scale"], 1)});
}

void MapLand::ShowThings(const Json& things) {
    Ref<Node> carrier;
    std::vector<Ref<Node>> horses;
    for (const Json& thing : things.Items()) {
        std::string name = thing["name"].Text(), figure = thing["figure"].Text();
        auto kind = std::ranges::find_if(moves, [&](const Kind& one) { return name.starts_with(one.name); });
        bool moving = kind != moves.end(), carried = carrier && carrier->name == name;
        bool belongsToRestaurant = !figure.empty() || (moving && kind->how.fades);
        Vec2 position = ReadVec2(thing["at"]);
        Node& node = (carried               ? *carrier
                      : belongsToRestaurant ? RestaurantNear(position)
                                            : *scenery)
                         .AddChild(name);
        Put(node, position);
        node.scale = ReadVec2(thing["scale"]);
        if (figure.empty()) {
            node.Add<Image>().Show(thing["picture"].Text());
        } else {
            auto& guest = node.Add<Skeleton>();
            guest.SetFigure(figure);
            std::string clip = "idle-" + thing["pose"].Text();
            guest.Play(guest.Has(clip) ? clip : "idle");
        }
        if (moving && kind->goesRound) {
            horses.emplace_back(&node);
        } else if (moving) {
            Movement& movement = node.Add<Moves>().how = kind->how;
            if (carried) movement.turns = -movement.turns;
        }
        if (!carried) carrier = moving && kind->together ? &node : nullptr;
    }
    if (horses.empty()) return;
    Node& roof = *horses.back();
    horses.pop_back();
    roof.Add<MerryGoRound>().horses = std::move(horses);
}

void MapLand::Put(Node& node, Vec2 position) const { node.SetCanvasPosition(scenery->ToCanvas() * position); }

Node& MapLand::RestaurantNear(Vec2 position) const {
    for (auto* one : scenery->GetAll<RestaurantPlace>())
        if (std::abs(one->node().position.x - position.x) < Doorstep && one->guests) return *one->guests;
    return *scenery;
}

void MapLand::Kind::Fields(FieldList& f) {
    f("name", name);
    f("together", together);
    f("goesRound", goesRound);
    how.Fields(f);
}

void MapLand::Fields(FieldList& f) {
    f("world", world);
    f("scenery", scenery);
    f("truck", truck);
    f("moves", moves);
}
