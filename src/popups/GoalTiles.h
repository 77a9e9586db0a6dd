// Three tiles that describe the chosen level: its length (in guests or minutes), its goal and its rule. If the level
// has no rule, the other two tiles are centred.
#pragma once

class Image;
class Text;

struct GoalTiles {
    Image &lengthPicture, &goalPicture, &rulePicture;  // each is a child of its tile
    Text &length, &lengthTitle, &goal, &rule;
    float scaleWithoutRule = 1;  // scale of the length and goal tiles if there is no rule
};

void FillGoalTiles(const GoalTiles& tiles);
