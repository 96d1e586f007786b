#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/ui/GroupOpacity.h"

namespace Rhythm {

// The cover behind which scenes change.
class SceneTransitionController : public Component {
public:
    // Set by the scene
    Ref<GroupOpacity> cover;
    float enterAnimationDuration = 0.5f;
    float exitAnimationDuration = 0.7f;
    bool shouldAutoPlayEnterAnimation = false;

    Task<void> ShowCover(bool animate);
    Task<void> HideCover(bool animate);

protected:
    void OnStart() override;
};

} // namespace Rhythm
