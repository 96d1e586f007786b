#pragma once

// Within how many seconds the events of a move have to come.
namespace FitnessMoveEventConstants {

inline constexpr double kWalkWithArmSwingMoveTimeWindow = 1;
inline constexpr double kJumpingJacksMoveTimeWindow = 1;
inline constexpr double kRunningMoveTimeWindow = 0.5;
inline constexpr double kHighKneeMoveTimeWindow = 1;
inline constexpr double kSquatMoveTimeWindow = 5;
inline constexpr double kJumpCombMoveTimeWindow = 2;
inline constexpr double kPunchTimeWindow = 1;
inline constexpr double kJumpTimeWindow = 1;
inline constexpr double kJumpRopeTimeWindow = 0.5;

} // namespace FitnessMoveEventConstants
