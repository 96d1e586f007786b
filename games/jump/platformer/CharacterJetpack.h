#pragma once

#include "games/jump/platformer/CharacterAbility.h"

namespace Platformer {

// Flying straight up while the jetpack button is held. Its feedbacks play for as long.
class CharacterJetpack : public CharacterAbility {
public:
    float speed = 1; // units a second

    bool IsFlying() const { return isFlying_; }

protected:
    void OnFrame() override;

private:
    bool isFlying_ = false;
};

} // namespace Platformer
