#pragma once

#include "engine/scene/SceneObject.h"

class Tween;

// Comes when it is asked for, and goes by itself. It moves by the tween "fadeButton" of its object; without
// one it is never seen.
class EndGameButton : public Component {
public:
    float autoHideInterval = 5; // seconds

    Task<void> ToggleVisibility();
    void AutoHide() { Forget(ToggleVisibility()); }

protected:
    void OnStart() override;

private:
    std::shared_ptr<Tween> tween_;
    bool isShowing_ = false;
};
