#pragma once

enum class TargetDisappearReason {
    Hit,
    Expired,
    Dismiss, // the round or the game is over
};
