// Reads the JSON files that scenes are built from: scenes, templates and layouts.
#pragma once
#include <string>

#include "platform/scene/FieldList.h"

const SceneJson& SceneFile(const std::string& name);  // "templates/popups/pause"; each file is read only once
void ClearSceneFileCache();
// If the node names a template or layout, returns that with the node's overrides. Doesn't expand the children.
SceneJson ExpandTemplate(const SceneJson& node, int depth = 0);
