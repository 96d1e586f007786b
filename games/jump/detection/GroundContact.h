#pragma once

#include <array>
#include <deque>
#include <optional>

namespace BunnyHop {

// Where parts of a body are, in metres above the lower edge of the picture. Knees and feet are missing if
// they are hidden, or so near to that edge that nobody can tell.
struct BodyHeights {
    using Pair = std::array<std::optional<float>, 2>;

    double time = 0;
    float lowestSure = 0; // which can be told of a knee or a foot
    float chest = 0;
    Pair knees;
    Pair feet;
};

// Tells a jump from everything else that lifts the chest quickly, by how the player stood during the last
// seconds. In a jump both feet leave the ground, the knees rise with the chest, and the chest gets above its
// usual height. Getting up from a squat, stepping, kicking and weaving each lack one of these.
class GroundContact {
public:
    void Add(const BodyHeights& heights, bool isJumping);

    // Whether a chest that rises quickly is that of a player who has just left the ground.
    bool HasEnded() const;

private:
    struct Sample : BodyHeights {
        bool isInAir;
    };
    using Samples = std::deque<Sample>; // oldest first

    Samples::const_iterator TakeOffBegin() const; // the first sample that may belong to a take-off
    bool IsAboveUsualHeight() const;
    bool AreFeetOff() const; // if both are seen
    bool IsAnyFootDown() const;
    bool AreLegsStretching() const;

    Samples samples_;
};

} // namespace BunnyHop
