// Reads the JSON files that scenes are built from: scenes, templates (parts that are used repeatedly) and layouts
// (which tools/build-content makes from the SVG file of a screen).
#pragma once
#include <string>

#include "platform/scene/FieldList.h"

const SceneJson& SceneFile(const std::string& name);  // named like "templates/popups/pause"; cached
void ClearSceneFileCache();
// If the node names a template or layout, returns its content with the node's overrides; otherwise the node
// itself. Doesn't expand the children. `depth` counts the recursive calls, as a template can name another.
SceneJson ExpandTemplate(const SceneJson& node, int depth = 0);
