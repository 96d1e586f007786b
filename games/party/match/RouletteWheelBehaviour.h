#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/motion/Easing.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "foundation/ui/View.h"
#include "games/party/match/RoulettePocket.h"
#include "games/party/match/RoulettePocketContainer.h"

#include <memory>
#include <vector>

namespace Bomblin::Landing {

// The wheel that picks the next minigame. It turns once, when a hand touches it.
class RouletteWheelBehaviour : public Component {
public:
    static constexpr int numberOfPocket = 8;

    // Set by the template
    std::vector<Ref<RoulettePocketContainer>> pockets; // from the marker on, counter-clockwise
    Ref<SceneObject> wheel;                            // the part that turns
    Ref<SceneObject> bulbs;                            // on its rim; may be missing
    Easing spinningEase = Easing::InOutSine;
    Ref<AudioSource> audioSource;
    std::shared_ptr<AudioClip> wheelSpinSfx;

    static Template<RouletteWheelBehaviour> StandardTemplate();

    Event<int> selectedIndex; // when it has stopped

    void PopulatePocketInfoAtIndex(const Template<SceneObject>& pocketTemplate, int index, bool isNew);

    // So many at the end cannot come up. Until it is told, the wheel does not turn.
    void SetNumberOfLockedPocket(int count) { lockedPocketCount_ = count; }

    bool canSpin() const { return canSpin_; }
    Task<void> StartSpinning();

protected:
    void OnCreated() override;

private:
    int lockedPocketCount_ = -1;
    bool canSpin_ = true;
};

// A view with a wheel on it, for scenes that want the wheel on their stack.
class MiniGameRouletteView : public View {
public:
    Ref<RouletteWheelBehaviour> wheel;
};

} // namespace Bomblin::Landing
