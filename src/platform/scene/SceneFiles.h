// The files that scenes are built from. A node can name a template or layout and override parts of it.
#pragma once
#include <string>

#include "platform/scene/FieldList.h"

const SceneJson& SceneFile(const std::string& name);  // "templates/popups/pause"; each is read once
void ClearSceneFileCache();
// Merges the node with the template or layout that it names. Its children are not expanded.
SceneJson ExpandTemplate(const SceneJson& node, int depth = 0);
