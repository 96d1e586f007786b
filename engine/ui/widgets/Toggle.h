#pragma once

#include "engine/ui/interaction/Selectable.h"

// On or off. A tap changes it.
class Toggle : public Selectable {
public:
    bool isOn() const { return isOn_; }
    void Set(bool isOn);         // raises `changed` if it does change
    void SetSilently(bool isOn); // shows it, and tells nobody
    Event<bool> changed;

    Ref<SceneObject> shownWhenOn;
    Ref<SceneObject> shownWhenOff;

    void Activate() override { Set(!isOn_); }

protected:
    void OnEnabled() override { SetSilently(isOn_); }

private:
    bool isOn_ = false;
};
