#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "games/party/minigames/duckthegoose/DuckTheGooseGameConfig.h"

#include <optional>

namespace Bomblin::DedoVuva {

// Rises from its bin and winds up, with its junk in view. It faces to the right.
class RaccoonBehaviour : public Component {
public:
    static constexpr float windUpSeconds = 1;

    Ref<SceneObject> picture; // set by the template; may be missing

    static Template<RaccoonBehaviour> TemplateHolding(const std::optional<Junk>& junk);

    Event<> animationDidComplete;

    void AnimationDidComplete() const { animationDidComplete.Raise(); }

protected:
    void OnStart() override;
};

} // namespace Bomblin::DedoVuva
