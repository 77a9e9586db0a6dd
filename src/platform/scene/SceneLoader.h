// Builds trees of nodes from scene files and templates. On an error, it throws an exception that names the file and
// the node, and may suggest the nearest valid name for a misspelt one. The game uses this class through
// Stage::Load, Open and Spawn.
//
// A node can include a template or layout (see SceneFiles.h). "parts" changes nodes inside it, and null leaves a
// node out. "#card-1" at the end of the name includes only the node "card-1":
//     { "layout": "screens/pause", "parts": { "title": { "scale": 2 }, "level": null } }
//     { "layout": "hub/upgrade#card-1", "at": [0, 40] }
#pragma once
#include <map>
#include <memory>
#include <string>

class Node;

class SceneLoader {
  public:
    static std::unique_ptr<Node> Load(const std::string& name);         // a scene; Stage activates it later
    static Node& Spawn(const std::string& templateName, Node& parent);  // active at once if the parent is
    static std::map<int, std::string> SceneList();  // scene names by index, from scenes.json
    static void ClearCache();                       // so that changed files are read again
};
