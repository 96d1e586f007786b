#pragma once // not used by the application yet

#include "engine/async/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "games/jump/detection/CollisionBasedJumpDetector.h"

#include <vector>

namespace BunnyHop {

// Stands between several detectors, such as one for each size of jump, and whoever listens to them when it
// starts. Each report waits for its detector's delay, and is dropped if another one comes meanwhile.
class CollisionBasedJumpDetectorDebouncer : public Component {
public:
    // Set by the scene
    std::vector<Ref<CollisionBasedJumpDetector>> detectors;
    std::vector<int> debouncingMilliseconds; // one for each

protected:
    void OnStart() override;

private:
    void Debounce(std::size_t index);

    std::vector<Event<>> originalEvents_;
    double firstDetectorTime_ = 0;
};

} // namespace BunnyHop
