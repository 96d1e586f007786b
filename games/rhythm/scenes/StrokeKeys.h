#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/ShapeImage.h"
#include "pose/CvDetectionManager.h"

#include <array>

namespace Rhythm {

// Without a camera, one pointer is too slow for two arms. So there are keys for the strokes of the drawn
// player who stands in, four for each hand, and the stations on the line name them.
class StrokeKeys : public Component {
public:
    // Set by the scene
    Ref<CvDetectionManager> detection;
    std::array<Ref<ShapeImage>, 3> stations; // left hand, body, right hand
    std::array<Ref<SceneObject>, 2> practiceNotes;

protected:
    void OnFrame() override;

private:
    struct Arm {
        glm::vec2 swing {0}; // from its middle, at most 1
        double strokeUntil = 0;
    };

    bool IsStandInLed();
    void NameKeys() const;
    void MoveArm(int side);

    std::array<Arm, 2> arms_;
    glm::vec2 pointer_ {0};
    double pointerLeadsUntil_ = 0;
    bool isReady_ = false;
};

} // namespace Rhythm
