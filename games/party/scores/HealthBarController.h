#pragma once

#include "engine/render/Color.h"
#include "engine/scene/SceneObject.h"
#include "games/party/scores/LivesScore.h"

#include <vector>

class Graphic;
class Label;

namespace Bomblin {

struct HealthBarColorStage {
    float useIfHealthBelowThreshold = 1; // or at it
    Color color;
};

// A bar that shrinks and changes its colour as lives are lost.
class HealthBarController : public Component {
public:
    // Set by the scene
    Ref<Graphic> progressBar;
    Ref<Label> progressText; // may be missing
    std::vector<HealthBarColorStage> colorStages;

    void UpdateProgress(const LivesScore& currentLivesScore);
    void UpdateProgress01(float normalizedProgress); // leaves the text

protected:
    void OnCreated() override;
};

} // namespace Bomblin
