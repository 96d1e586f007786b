/*
 * Adds a named child at a place relative to its parent, at depth 0.
 */
#pragma once

#include "engine/scene/SceneObject.h"

#include <string>

inline SceneObject& AddObjectAt(SceneObject& parent, std::string name, glm::vec2 position) {
    SceneObject& object = parent.Add(std::move(name));
    object.transform().SetLocalPosition({position, 0});
    return object;
}
