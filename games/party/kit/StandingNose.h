#pragma once

#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <optional>

namespace Bomblin {

// Belongs on the object that follows a player's nose. It knows how high the nose is when the player stands,
// so that a game can be as hard for a child as for an adult. Ducks and jumps are too short to change it much.
class StandingNose : public Component {
public:
    static constexpr float adultHeight = 1.38f;
    static constexpr float floor = 0.12f; // on which players stand

    float height() const { return height_.value_or(smallHeight); } // a child's until the player is seen

    float secondsSeen() const { return secondsSeen_; }

    // Of the player's reach, to an adult's.
    float size() const { return std::max((height() - floor) / (adultHeight - floor), smallestSize); }

    // Where a player of this size reaches as easily as an adult reaches this height.
    float Scaled(float adultsHeight) const { return floor + size() * (adultsHeight - floor); }

protected:
    void OnFrame() override {
        const float nose = transform().position().y;
        const float seconds = Now().frameSeconds();
        secondsSeen_ += seconds;
        height_ = height_ && secondsSeen_ > secondsToMeasure
            ? std::clamp(nose, *height_ - sinkSpeed * seconds, *height_ + riseSpeed * seconds)
            : nose;
    }

private:
    static constexpr float smallHeight = 1;
    static constexpr float smallestSize = 0.3f;     // of players who are seen lying on the floor
    static constexpr float secondsToMeasure = 0.4f; // too short for a first duck
    static constexpr float riseSpeed = 0.02f;
    static constexpr float sinkSpeed = 0.005f;

    std::optional<float> height_;
    float secondsSeen_ = 0;
};

} // namespace Bomblin
