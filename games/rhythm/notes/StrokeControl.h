#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/rhythm/notes/ToggleState.h"
#include "pose/motion/DirectionalMotionDetector.h"

namespace Rhythm {

// Presses a switch once for each stroke. It stays pressed until a note takes it or the stroke ends.
class StrokeControl : public Component {
public:
    // Set by the scene
    Ref<ToggleState> toggleState;
    Ref<DirectionalMotionDetector> directionalMotionDetector;

protected:
    void OnStart() override;

private:
    void HandleDetection(const DirectionalMotionDetection& detection);

    int lastContinuousDetectionId_ = -1;
};

} // namespace Rhythm
