#pragma once

#include "engine/motion/Tween.h"
#include "engine/render/Drawing.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"

#include <memory>

namespace JumpRope {

// Clouds that close over the whole screen and open again. It begins closed, and takes all taps while it is
// not open. Each transition lasts 1.5 s; a new one starts from wherever the clouds are.
class CloudScreen : public Graphic {
public:
    static CloudScreen& AddTo(SceneObject& parent);

    Task<void> Mask() { return MoveTo(1, 1); }
    Task<void> Unmask() { return MoveTo(0, 1); } // a few thin ones keep drifting
    Task<void> Clear() { return MoveTo(0, 0); }

    bool IsOpen() const { return cover_ == 0; }

    void Draw(Drawing& drawing, const glm::mat4& toWorld) override;

protected:
    void OnFrame() override;

private:
    Task<void> MoveTo(float cover, float wisps);

    float cover_ = 1;
    float wisps_ = 1;
    std::shared_ptr<Tween> coverTween_;
};

} // namespace JumpRope
