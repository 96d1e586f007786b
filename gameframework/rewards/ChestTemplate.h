#pragma once

#include "engine/scene/Template.h"
#include "progression/postgame/ClaimRewardView.h"

// The chest in the camera's picture, with a camera and a detection of its own: the game's have ended. A
// button opens it for a player who has left the picture.
Template<RewardSystem::ClaimRewardView> ChestTemplate();
