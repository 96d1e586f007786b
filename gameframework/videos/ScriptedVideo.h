#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"

#include <optional>

// A scene that tells something without words. It plays by itself: in a window for those who write it, and
// once for the set-up, which records it.
class ScriptedVideo : public Component {
public:
    bool isRecorded = true; // what a story shows before it sets this is left out

    bool HasEnded() const { return story_ && !story_->IsRunning(); }

protected:
    void OnStart() override { story_ = Play(); }

    virtual Task<void> Play() = 0;

private:
    std::optional<Task<void>> story_;
};
