#pragma once

#include "pose/CoreDetectorRuntimeSettings.h"

// From the end of a set-up on: a slot prefers whoever had it last, so that no bystander takes it. Before that
// it would hold on to whoever was seen first. ARGameCore does this for its games.
inline void HoldOnToPlayers(CoreDetectorRuntimeSettings& detection, bool shouldHold) {
    detection.trackingConfig = detection.trackingConfig.value_or(PlayerTrackingConfig());
    detection.trackingConfig->consistencyRateForPositionAndScale = shouldHold ? 1 : 0;
}
