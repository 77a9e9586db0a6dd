// Finds the nodes of a screen by their names in its drawing: `SetText(*this, "price-one", "10")`. An unknown name throws an error
// that suggests the closest match.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

Node& Part(const Component& screen, std::string_view name);
void ShowPart(const Component& screen, std::string_view name, bool shown);
void SetText(const Component& screen, std::string_view name, const std::string& words);
void SetText(const Component& screen, std::string_view name, int number);
void SetTextKey(const Component& screen, std::string_view name, std::string_view textKey,
                std::vector<std::string> values = {});
void ShowPicture(const Component& screen, std::string_view name, std::string_view picture);
// Scales a picture to fit a room in its parent, at most `maxScale` times its own size, and centres it there whatever its pivot.
void FitPicture(Node& node, std::string_view picture, Vec2 centre, Vec2 room, float maxScale = 1);
void FitPicture(const Component& screen, std::string_view name, std::string_view picture, Vec2 centre,
                Vec2 room, float maxScale = 1);

// Shows a node for a moment: Run(ShowFor(0.7f, CheckClick)).
Task ShowFor(float seconds, Ref<Node> part);
// Hides a row of a panel and closes the gap it leaves.
void RemoveRow(const Component& screen, std::string_view row, float gap);
