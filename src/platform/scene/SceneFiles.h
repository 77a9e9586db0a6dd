// The files that scenes are built from, and how one takes over another: a node's own words are laid over those of the
// template or layout it names.
#pragma once
#include <string>

#include "platform/scene/FieldList.h"

const SceneJson& SceneFile(const std::string& name);  // "templates/popups/pause"; read once
void ForgetSceneFiles();
// With all that its template or layout says; its children stay as they are.
SceneJson Expanded(const SceneJson& node, int depth = 0);
