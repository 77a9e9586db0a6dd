// The landscape of a world's map. The map file (maps/map1.json in the assets) lists all objects and their positions.
// Rules in content/templates/map/screen.json define how objects with certain names move.
#pragma once
#include <string>
#include <vector>

#include "platform/base/Json.h"
#include "platform/scene/Component.h"
#include "ui_fx/IdleMotion.h"

class MapLand : public Component {
  public:
    int world = 1;
    // A position for each level, and a last one for the gate at the end of the world.
    const std::vector<Vec2>& LevelPositions() const { return levelPositions; }

    void Fields(FieldList& f) override;
    void OnCreate() override;

  private:
    struct MovementRule {  // for all objects whose names begin with `namePrefix`
        std::string namePrefix;
        bool firstCarriesOthers = false;  // as a Ferris wheel carries its cabins
        bool isMerryGoRound = false;      // the last object is its roof, the others are its horses
        Movement movement;
        void Fields(FieldList& f);
    };
    void ShowTiles(const char* layer, int count);
    void ShowObjects(const Json& objects);
    void ShowRestaurants(const Json& landmarks);
    void ShowWalker(const Json& walker);  // a person who walks back and forth
    void ShowTram(const Json& tram);
    void ShowFireworks(const Json& rockets);
    void SetMapPosition(Node& node, Vec2 position) const;  // relative to the scenery, whatever the node's parent is
    // The parent for people, smoke and steam at this position. Near a restaurant, it is a node that is hidden
    // until the player has unlocked the restaurant; elsewhere, it is the scenery.
    Node& ParentForFigureAt(Vec2 position) const;

    std::vector<MovementRule> movementRules;
    std::vector<Vec2> levelPositions;
    Ref<Node> scenery, cupcakeTruck;  // the truck brings the player cupcakes, see CupcakeTruck
};
