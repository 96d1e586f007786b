#pragma once

#include "engine/scene/SceneObject.h"

#include <vector>

// Places that the scene has marked for targets. The tag of a marker says for whom.
class FixedTargetLocationController : public Component {
public:
    std::vector<Ref<SceneObject>> targetLocations;

    std::vector<Ref<SceneObject>> Get(std::string_view tagName) const { // all for an empty one
        std::vector<Ref<SceneObject>> found;
        for (const Ref<SceneObject>& marker : targetLocations)
            if (tagName.empty() || marker->tag == tagName)
                found.push_back(marker);
        return found;
    }
};
