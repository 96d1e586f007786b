#pragma once // not used by the application yet

#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

// Makes sprites that are only there for debugging translucent.
class ToggleDebugView : public Component {
public:
    // Set by the scene
    std::vector<Ref<SceneObject>> components;
    bool enabled = false;

protected:
    void OnStart() override {
        constexpr float alpha = 100.0f / 255;
        for (const Ref<SceneObject>& shown : components)
            if (const Ref<SpriteRenderer> sprite = shown->Find<SpriteRenderer>(); sprite && enabled)
                sprite->color.alpha = alpha;
    }
};
