// Three tiles that describe the chosen level: its length, its goal and its rule. Without a rule the other two are centred.
#pragma once

class Image;
class Text;

struct GoalTiles {
    Image &lengthPicture, &goalPicture, &rulePicture;  // each is a child of its tile
    Text &length, &lengthName, &goal, &rule;
    float sizeOfTwo = 1;  // scale of the tiles when there are only two
};

void ShowGoalTiles(const GoalTiles& tiles);
