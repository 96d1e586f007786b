#pragma once

#include "engine/scene/SceneObject.h"

// A sign with two looks, such as a microphone that is on or off.
class OnOffState : public Component {
public:
    // Set by the scene; either may be missing
    Ref<SceneObject> onObject;
    Ref<SceneObject> offObject;

    bool isOn() const { return isOn_; }
    void SetIsOn(bool isOn);

protected:
    void OnCreated() override { SetIsOn(isOn_); }

private:
    bool isOn_ = true;
};
