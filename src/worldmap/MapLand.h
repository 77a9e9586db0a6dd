// The landscape of a world's map. Positions come from its drawing (maps/map1.json in the assets), and a table
// in the scene file defines how things with certain names move, so a new world needs no code.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"
#include "platform/scene/Component.h"
#include "ui_fx/IdleMotion.h"

class MapLand : public Component {
  public:
    int world = 1;
    // One for each level, and a last one for the gate at the end of the world.
    const std::vector<Vec2>& LevelPositions() const { return levelPositions; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    struct MovingThings {
        std::string namePrefix;
        bool areCarried = false;      // the first one carries the others, like the cabins of a Ferris wheel
        bool isMerryGoRound = false;  // the last one is its roof, the others are its horses
        Movement movement;
        void Fields(FieldList& f);
    };
    void ShowTiles(const char* layer, int count);
    void ShowThings(const Json& things);
    void ShowRestaurants(const Json& landmarks);
    void ShowWalker(const Json& walker);
    void ShowTram(const Json& tram);
    void ShowFireworks(const Json& rockets);
    void SetMapPosition(Node& node, Vec2 position) const;
    // The parent for a guest or the smoke of a chimney: visible only while the restaurant there is open.
    Node& ParentNear(Vec2 position) const;

    std::vector<MovingThings> movingThings;
    std::vector<Vec2> levelPositions;
    Ref<Node> scenery, truck;
};
