// Reads the JSON files that scenes are built from: scenes, templates (popups and other parts of scenes) and layouts
// (which tools/build-content makes from drawings in content/art).
#pragma once
#include <string>

#include "platform/scene/FieldList.h"

const SceneJson& SceneFile(const std::string& name);  // named like "templates/popups/pause"; cached
void ClearSceneFileCache();
// If the node names a template or layout, returns its content with the node's overrides; otherwise the node
// itself. Doesn't expand the children. `depth` counts the recursive calls, as a template can name another.
SceneJson ExpandTemplate(const SceneJson& node, int depth = 0);
