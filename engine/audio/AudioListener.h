#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"

// The ears of a scene, usually on its main camera: sounds at a point of the world come from the left or
// right of it. A scene that is to be recorded with sound has one.
class AudioListener : public Component {
public:
    // The last one that became active.
    static Ref<AudioListener> Current();

    // From -1, far left, to 1.
    float SideOf(const glm::vec3& point) const;

protected:
    void OnEnabled() override;
    void CopyTo(SceneObject& copy) const override { copy.Add<AudioListener>(); }
};
