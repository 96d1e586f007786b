#pragma once

#include "engine/motion/Easing.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/Label.h"

#include <map>
#include <memory>
#include <optional>
#include <vector>

namespace Rhythm {

struct TransformData {
    glm::vec3 position {0};
    glm::vec3 eulerAngles {0};
    glm::vec3 localPosition {0};
    glm::vec3 localScale {1};
    glm::vec3 localEulerAngles {0};

    void LoadFromTransform(const Transform& transform);
};

enum class AnimationDirection {
    From, // starts displaced and ends where it belongs
    To,   // the other way round
};

// The base of the pages' animations. It remembers where their elements stand at the start, and moves them
// away from there and back.
class AnimationController : public Component {
public:
    struct Timing {
        bool instantly = false; // then it takes no time, and has no delay
        float duration = 0;
        float delay = 0;
        std::optional<Easing> ease = {}; // in place of the operation's own
    };
    using TweenPtr = std::shared_ptr<Tween>;

    float defaultAnimationDuration = 1;
    Easing defaultEase = Easing::InOutQuadratic;

    bool IsInitialised() const { return isInitialised_; }
    void UpdateAllInitTransform();

    // These throw std::out_of_range for an object that is not registered. Before the start, the first two
    // only warn.
    TweenPtr AnimateLocalMoveWithInitState(
        SceneObject& object, AnimationDirection direction, glm::vec3 offset, Timing timing);
    TweenPtr AnimateEulerAngleFromInitState(
        SceneObject& object, AnimationDirection direction, glm::vec3 offset, Timing timing);
    TweenPtr AnimateToInitLocalPosition(SceneObject& object, Timing timing);

    TweenPtr AnimateAlpha(GroupOpacity& group, float value, Timing timing);
    TweenPtr AnimateAlpha(Label& text, float value, Timing timing);
    TweenPtr AnimateAlphaFrom(GroupOpacity& group, float fromValue, float toValue, Timing timing);
    TweenPtr AnimateAlphaFrom(Label& text, float fromValue, float toValue, Timing timing);

    // With the tweens' usual ease, not with `defaultEase`.
    TweenPtr AnimateLocalMoveX(SceneObject& object, float value, Timing timing);
    TweenPtr AnimateLocalMoveY(SceneObject& object, float value, Timing timing);
    TweenPtr AnimateLocalMove(SceneObject& object, glm::vec3 value, Timing timing);

protected:
    void OnStart() override;
    virtual void OnInitialized() {}
    virtual std::vector<Ref<SceneObject>> GetObjectsForInitPositionRegistration() const = 0;

private:
    bool WarnUnlessInitialised() const;

    std::map<std::uint64_t, TransformData> initTransformByInstanceId_;
    bool isInitialised_ = false;
};

} // namespace Rhythm
