/*
 * Picks the posture and the column that the next target asks for. Each is drawn from the two
 * values that differ from the current one, unless the config locks it. Neither function remembers
 * anything, so the caller has to pass in what was asked last.
 */
#include "games/drills/crosstraining/CrossfitGameRuleConfig.h"

#include "engine/core/Random.h"

namespace Game::ActivityRules::TargetExtensions {

TargetBodyPosture NextPosture(TargetBodyPosture currentTarget, const CrossfitGameRuleConfig& config) {
    using enum TargetBodyPosture;
    if (config.lockTargetPosture)
        return config.lockedTargetBodyPosture;
    const float roll = Rng().Between(0, 1);
    // After a jump, a roll of 0.5 is below 0.6666667 and gives a squat, while 0.7 gives a push-up.
    switch (currentTarget) {
    case Jump:
        return roll < config.transJumpToSquat ? Squat : Pushup;
    case Squat:
        return roll < config.transSquatToJump ? Jump : Pushup;
    case Pushup:
        return roll < config.transPushUpToJump ? Jump : Squat;
    }
    return Jump;
}

TargetPosition NextPosition(TargetPosition currentPosition, const CrossfitGameRuleConfig& config) {
    if (config.lockTargetPosition)
        return config.lockedTargetPosition;
    std::vector others {TargetPosition::Left, TargetPosition::Center, TargetPosition::Right};
    std::erase(others, currentPosition);
    return others[Rng().Below(others.size())];
}

} // namespace Game::ActivityRules::TargetExtensions
