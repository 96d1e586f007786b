#pragma once

#include "engine/scene/SceneObject.h"

class Label;
class Session;
class UIImage;

namespace BunnyHop {

// Stars, time and fruit of a level.
class ZedudeJumpSummarySectionView : public Component {
public:
    // Set by the template
    Ref<SceneObject> winnerSection;
    Ref<UIImage> thumbnail;
    Ref<Label> starsText;
    Ref<Label> timeText;
    Ref<Label> fruitText;

    void UpdateTextsBySession(const Session& session);
};

} // namespace BunnyHop
