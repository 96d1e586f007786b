#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <glm/glm.hpp>

#include <optional>

class PlayerSize;

namespace Bomblin {

// Belongs on the object that follows a player's nose. It knows how high the nose is when the player stands,
// and how large the player looks, so that a game can be as hard for a child, near or far, as for an adult at
// the usual place. Ducks and jumps are too short to change it much. Where the stage does not measure its
// players, all count as such adults.
class StandingNose : public Component {
public:
    static constexpr float adultHeight = 1.38f;

    Ref<PlayerSize> playerSize; // of the stage; may be missing

    float height() const; // a child's until the player is seen, like the size

    float secondsSeen() const { return secondsSeen_; }

    // Of the player's reach, to an adult's.
    float size() const;

    // On which the player stands.
    float floor() const { return height() - size() * (adultHeight - floorOfAdults); }

    // Where the player reaches as easily as an adult in the same place would reach this point, and back.
    glm::vec2 Scaled(glm::vec2 adultsPoint) const;
    glm::vec2 AsAdult(glm::vec2 point) const;

protected:
    void OnFrame() override;

private:
    static constexpr float floorOfAdults = 0.12f;

    float MiddleX() const; // of the player's half

    std::optional<float> height_;
    std::optional<float> size_;
    float secondsSeen_ = 0;
};

// A player without one counts as such an adult, too.
inline float SizeOf(const Ref<StandingNose>& nose) { return nose ? nose->size() : 1; }
inline glm::vec2 PlaceFor(const Ref<StandingNose>& nose, glm::vec2 adultsPoint) {
    return nose ? nose->Scaled(adultsPoint) : adultsPoint;
}
inline glm::vec2 AdultsPlace(const Ref<StandingNose>& nose, glm::vec2 point) {
    return nose ? nose->AsAdult(point) : point;
}

} // namespace Bomblin
