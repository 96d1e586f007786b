#pragma once

#include "engine/scene/SceneObject.h"

class Session;
class UIImage;

namespace BunnyHop {

// Stars, time and fruit of a level. The platformer fills it in.
class ZedudeJumpSummarySectionView : public Component {
public:
    // Set by the template
    Ref<SceneObject> winnerSection;
    Ref<UIImage> thumbnail;

    virtual void UpdateTextsBySession(const Session& session) = 0;
};

} // namespace BunnyHop
