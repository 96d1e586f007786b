#pragma once

#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoPlayerBase.h"
#include "games/rhythm/notes/LaneNote.h"

#include <map>
#include <optional>
#include <vector>

namespace Rhythm {

// Winds up while a ball comes, and swings as it reaches the line. In the set-up it beats both arms.
class SlashDemoPlayer : public DemoPlayerBase {
public:
    static constexpr float stepsNearer = 0.6f; // metres

    // Where the wrist is in the camera's picture, at the end of a swing that way. Zero is the swing's middle.
    static glm::vec2 SwingPoint(Side hand, glm::vec2 direction);

protected:
    void GetReady() override;
    void Play() override;

private:
    struct Coming {
        Ref<LaneNote> note;
        float secondsLeft = 0; // as the player judges it
    };

    std::optional<Coming> NextOn(int lane);
    void PlayHand(Side hand, int lane);
    void PlayBody();
    void PutHand(Side hand, glm::vec2 direction);

    std::vector<Ref<LaneNote>> notes_;    // on the screen
    std::map<float, float> timingErrors_; // by the notes' times
    bool isPractising_ = false;
};

} // namespace Rhythm
