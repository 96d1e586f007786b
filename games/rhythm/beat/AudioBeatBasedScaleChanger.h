/*
 * Lends the base the local scale of its own object, to be moved to beatScale on a beat and towards
 * restScale between beats.
 */
#pragma once

#include "engine/scene/SceneObject.h"

#include "games/rhythm/beat/AudioBeatBasedValueChanger.h"

namespace Rhythm {

// Its object swells on each beat.
class AudioBeatBasedScaleChanger : public AudioBeatBasedValueChanger<glm::vec3> {
public:
    glm::vec3 beatScale {1};
    glm::vec3 restScale {1};

protected:
    // Taken from the transform, so a transition starts at the scale shown then.
    glm::vec3 CurrentValue() const override { return transform().localScale(); }
    glm::vec3 RestValue() const override { return restScale; }
    glm::vec3 NextBeatValue() override { return beatScale; }
    void Apply(const glm::vec3& scale) override { transform().SetLocalScale(scale); }
};

} // namespace Rhythm
