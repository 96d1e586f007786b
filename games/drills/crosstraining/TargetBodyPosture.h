/*
 * The movements and columns that a target can ask for.
 */
#pragma once

namespace Game::ActivityRules {

enum class TargetBodyPosture { Jump, Squat, Pushup };
enum class TargetPosition { Left, Center, Right };

} // namespace Game::ActivityRules
