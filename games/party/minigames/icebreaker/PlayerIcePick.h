/*
 * Gives ice picks a type of their own, so they can be found and listed apart from other hand
 * colliders.
 */
#pragma once

#include "engine/scene/Ref.h"
#include "games/party/kit/PlayerHandColliderWithVelocity.h"

#include <vector>

namespace Bomblin::IceBreaker {

class PlayerIcePick : public PlayerHandColliderWithVelocity {};

struct PlayerHandColliders {
    std::vector<Ref<PlayerIcePick>> colliders;
};

} // namespace Bomblin::IceBreaker
