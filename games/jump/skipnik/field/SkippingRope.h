#pragma once

#include "engine/render/components/LineRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"

namespace JumpRope {

class AnimalAnimator;

// Two poles and a rope between them, which goes round once with each jump of an animal: under its feet,
// behind it, over its head and down in front.
class SkippingRope : public Component {
public:
    static Template<SkippingRope> StandardTemplate();

    Ref<LineRenderer> line; // set by the template
    Ref<AnimalAnimator> animal;

protected:
    void OnStart() override;
    void OnLateFrame() override;
};

} // namespace JumpRope
