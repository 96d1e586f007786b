#pragma once

#include <array>
#include <deque>
#include <optional>

namespace BunnyHop {

// Where parts of a body are, in metres above the lower edge of the picture. A foot may be out of view.
struct BodyHeights {
    double time = 0;
    float chest = 0;
    std::array<std::optional<float>, 2> feet;
};

// Tells a jump from everything else that lifts the chest quickly, by how the player stood during the last
// seconds. In a jump both feet leave the ground, the legs are stretched, and the chest gets above its usual
// height. Getting up from a squat, stepping, kicking and weaving each lack one of these.
class GroundContact {
public:
    void Add(const BodyHeights& heights, bool isJumping);

    // Whether a chest that rises at this speed, in metres a second, is that of a player who has just left the
    // ground.
    bool HasEnded(float risingSpeed) const;

private:
    struct Sample : BodyHeights {
        bool isJumping;

        std::optional<float> Stretch() const; // from the feet to the chest
    };

    std::optional<bool> HaveFeetLeftGround() const; // unknown if they are out of view
    bool IsAboveUsualHeight() const;
    bool AreLegsStretched() const;

    std::deque<Sample> samples_; // oldest first
};

} // namespace BunnyHop
