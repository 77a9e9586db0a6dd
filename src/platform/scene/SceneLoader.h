// Builds trees of nodes from scene files and templates (assets: scenes/, templates/, layouts/). What does not fit
// stops the load with file, path and the nearest right name. A node takes over a layout with its own words and those for
// its parts; null leaves a part out, and "#" takes one part alone:
//     { "layout": "screens/pause", "parts": { "title": { "scale": 2 }, "level": null } }
//     { "layout": "hub/upgrade#card-1", "at": [0, 40] }
#pragma once
#include <map>
#include <memory>
#include <string>

class Node;

class SceneLoader {
  public:
    static std::unique_ptr<Node> Scene(const std::string& name);        // not active yet
    static Node& Spawn(const std::string& templateName, Node& parent);  // active at once
    static std::map<int, std::string> SceneList();
    static void Forget();  // reads all files anew: after a designer's change
};
