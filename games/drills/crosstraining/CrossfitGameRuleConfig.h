#pragma once

#include "games/drills/crosstraining/TargetBodyPosture.h"

#include <memory>

class AudioClip;

namespace Game::ActivityRules {

struct CrossfitGameRuleConfig {
    // The chance that one posture follows the other; else it is the third
    float transJumpToSquat = 0.6666667f;
    float transSquatToJump = 0.6666667f;
    float transPushUpToJump = 0.75f;

    // Shares of the player's height
    float widthToHeightAspectRatio = 0.6f;
    float columnSpacingMultiplier = 0.75f;
    float jumpHeightMultiplier = 0.25f; // how far its box hangs over the floor
    float jumpHeightExtension = 0.05f;  // so far below the box counts as within
    float jumpHeightMargin = 0.05f;
    float squatHeightMultiplier = 0.7f;
    float squatHeightMargin = 0.1f;
    float pushUpHeightMultiplier = 0.35f;
    float pushUpHeightMargin = 0.2f;
    float standingRectTopExtrusionLimit = 0.2f; // who is farther out of the picture counts as shorter
    float standingRectBottomExtrusionLimit = 0;

    float reactionTimeLowerCap = 1.23f; // seconds within which a hit gets all of the bonus
    float reactionTimeBonus = 4;
    float distanceScoreMultiplier = 2;
    float perfectHeightMultiplier = 2;
    float perfectMotionMultiplier = 1.75f;

    // For trying it out
    bool lockTargetPosition = false;
    TargetPosition lockedTargetPosition = TargetPosition::Center;
    bool lockTargetPosture = false;
    TargetBodyPosture lockedTargetBodyPosture = TargetBodyPosture::Pushup;

    std::shared_ptr<AudioClip> backgroundAudio;
    std::shared_ptr<AudioClip> endGameAudioRef;
};

// What comes next is never the same again, unless it is locked.
namespace TargetExtensions {

TargetBodyPosture NextPosture(TargetBodyPosture currentTarget, const CrossfitGameRuleConfig& config);
TargetPosition NextPosition(TargetPosition currentPosition, const CrossfitGameRuleConfig& config);

} // namespace TargetExtensions

} // namespace Game::ActivityRules
