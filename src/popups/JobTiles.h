// Three tiles that tell what the chosen level asks for: how long it runs, the goal, the rule. Without a rule the other two
// stand in the middle.
#pragma once

class Image;
class Text;

struct JobTiles {
    Image &lengthPicture, &goalPicture, &rulePicture;  // each lies on its tile
    Text &length, &lengthName, &goal, &rule;
    float sizeOfTwo = 1;  // where there is room
};

void ShowJob(const JobTiles& tiles);
