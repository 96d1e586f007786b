#pragma once // not used by the application yet

#include "engine/scene/SceneObject.h"

#include <vector>

// Shows one of every few objects.
class InterleavedActivator : public Component {
public:
    int interval = 1;
    std::vector<Ref<SceneObject>> objects;

    void Activate(int offset) {
        for (int i = 0; i < int(objects.size()); ++i)
            objects[std::size_t(i)]->SetActive((interval == 0 ? i : i % interval) == offset);
    }
};
