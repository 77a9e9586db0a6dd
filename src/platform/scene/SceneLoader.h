// Builds trees of nodes from scene files and templates (assets: scenes/, templates/, layouts/). On an error, it
// throws a message that names the file, the node and the nearest valid name. A node can use a layout and override
// its keys and those of its parts. null leaves out a part, and "#" takes a single part:
//     { "layout": "screens/pause", "parts": { "title": { "scale": 2 }, "level": null } }
//     { "layout": "hub/upgrade#card-1", "at": [0, 40] }
#pragma once
#include <map>
#include <memory>
#include <string>

class Node;

class SceneLoader {
  public:
    static std::unique_ptr<Node> Load(const std::string& name);         // not active yet
    static Node& Spawn(const std::string& templateName, Node& parent);  // active at once
    static std::map<int, std::string> SceneList();                      // names by index
    static void ClearCache();  // so that changed files are read again
};
