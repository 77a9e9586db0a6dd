// Changes the nodes of a screen by name: `SetText(*this, "price-one", "10")`. Most names are ids in the SVG
// that the screen is made from. An unknown name throws an exception that suggests a similar one.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/Component.h"

Node& Part(const Component& screen, std::string_view name);
void ShowPart(const Component& screen, std::string_view name, bool shown);
void SetText(const Component& screen, std::string_view name, const std::string& text);
void SetText(const Component& screen, std::string_view name, int number);
void SetTextKey(const Component& screen, std::string_view name, std::string_view textKey,
                std::vector<std::string> values = {});  // replace {0}, {1} ... in the text
void ShowPicture(const Component& screen, std::string_view name, std::string_view picture);
// Shows a picture centred on a position in the node's parent, wherever the picture's anchor is. It is scaled to fit
// within `maxSize`, but never by more than `maxScale`.
void FitPicture(Node& node, std::string_view picture, Vec2 centre, Vec2 maxSize, float maxScale = 1);
void FitPicture(const Component& screen, std::string_view name, std::string_view picture, Vec2 centre,
                Vec2 maxSize, float maxScale = 1);

// Hides a button or a bubble: it shrinks to nothing and takes no more taps. ShowPart() brings it back at full size, even
// if it is still shrinking.
void ShrinkAway(Node& part);
void FadeIn(Node& part, float seconds = 0.2f);
// A figure jumps to its place from below the screen, after a delay in real time.
void JumpIn(Node& figure, float delay);
// Activates a node for some seconds of game time: Run(ShowFor(0.7f, checkMark)).
Task ShowFor(float seconds, Ref<Node> part);
// Deactivates a row of a panel. The other rows close up, and the panel shrinks to fit. `gap` is the distance between
// two rows.
void CollapseRow(const Component& screen, std::string_view row, float gap);
