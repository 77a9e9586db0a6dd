// The landscape of a world. Positions come from its drawing (maps/map1.json in the assets); a table in the
// scene says how things move, by name. So a new world needs a drawing, but no code.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"
#include "platform/scene/Component.h"
#include "ui_fx/Moves.h"

class MapLand : public Component {
  public:
    int world = 1;
    const std::vector<Vec2>& LevelPositions() const {
        return levels;
    }  // the last one is the end of the world

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    struct Kind {
        std::string name;        // name of the things, or its beginning
        bool together = false;   // the first one carries the others, which stay upright
        bool goesRound = false;  // the last one is the roof of a merry-go-round, the others its horses
        Movement how;
        void Fields(FieldList& f);
    };
    void ShowTiles(const char* layer, int count);
    void ShowThings(const Json& things);
    void ShowRestaurants(const Json& landmarks);
    void ShowWalker(const Json& walker);
    void ShowTram(const Json& tram);
    void ShowFireworks(const Json& rockets);
    void Put(Node& node, Vec2 position) const;
    Node& RestaurantNear(Vec2 position) const;  // parent for a guest or a smoking chimney; hidden with a closed restaurant

    std::vector<Kind> moves;
    std::vector<Vec2> levels;
    Ref<Node> scenery, truck;
};
