#pragma once

#include "engine/input/Pointer.h"
#include "engine/physics/Collider.h"
#include "engine/render/Color.h"
#include "engine/render/Renderer.h"
#include "engine/render/components/LineRenderer.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Ref.h"
#include "engine/ui/interaction/PointerTarget.h"
#include "games/rhythm/notes/ToggleState.h"

#include <string>
#include <vector>

namespace Rhythm {

// Holds a lane's switch on while a hand is in the trigger collider on the same object.
class TouchBar : public PointerTarget {
public:
    // Set by the scene. What is seen may be missing.
    Ref<ToggleState> toggleState;
    std::vector<std::string> validStickTags;
    Ref<LineRenderer> lineRenderer;
    Ref<SpriteRenderer> spriteRenderer;
    Color onTintColor {1, 0.9215686f, 0.0156863f, 1};
    Color offTintColor {0.5f, 0.5f, 0.5f, 1};
    Ref<Renderer> hoverGraphic;
    Ref<ParticleSystem> hoverEffect;

    void Activate();
    void Deactivate();
    void SetAlwaysActivated(bool isAlwaysActivated);
    void SetIgnoreUserTouch(bool ignoresTouch);
    void Refresh();
    bool IsValidStick(const Collider& collider) const;

protected:
    void OnStart() override;

private:
    void Touch(const Ref<Collider>& other, bool isInside);
};

} // namespace Rhythm
