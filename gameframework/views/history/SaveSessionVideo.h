#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Ref.h"

#include <memory>
#include <string>

class ActivityBase;
class View;

// Saves the video of a session among the player's own videos. A dialog above the view says whether it worked;
// when the task ends, the dialog is open.
Task<void> SaveSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest);

// Shows its folder. Where there is no file manager to do so, it names the folder.
Task<void> ShareSessionVideo(
    Ref<View> view, std::string sessionLocalId, std::shared_ptr<ActivityBase> game, bool isPersonalBest);
