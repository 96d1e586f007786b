#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Template.h"

class Animator;
class JoystickController;

// Small things for trying out fighting games.

// Punches every few seconds, and while the space bar is held. If its object is tagged "Head", it feels
// whatever enters its Collider3D.
class KungfuNinja : public Component {
public:
    float punchInterval = 10; // seconds

    void Punch() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void HandleTouch() const;
};

// Shows an effect whenever anything enters its Collider3D.
class ToonEffectTrigger : public Component {
public:
    Template<SceneObject> myVFX; // set by the scene

    void SpawnEffect() const;

protected:
    void OnCreated() override;

    virtual bool IsSetOffBy(const SceneObject&) const { return true; }
};

// The same, but only for what is tagged "PlayerHand".
class ToonEffect : public ToonEffectTrigger {
protected:
    bool IsSetOffBy(const SceneObject& other) const override { return other.tag == "PlayerHand"; }
};

// Moves through the present animation by how far up or down a body joystick is, instead of by time.
class Pseudo3DPawController : public Component {
public:
    // Set by the scene
    Ref<Animator> animator;
    Ref<JoystickController> joystickController;

protected:
    void OnFrame() override;
};

// Shows or hides an area, which is the sprite on the same object.
class DebugAreaColorChange : public Component {
public:
    bool isHidden = false; // then it never shows
    float alphaOff = 0;
    float alphaOn = 150.0f / 255;

    void Toggle(bool isOn) const;
};
