#pragma once

#include "engine/core/Rect.h"
#include "engine/render/ShapeLook.h"
#include "engine/render/components/ParticleSystem.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/render/components/SpriteRenderer.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

#include <string>

namespace JumpRope {

// What the farm and the play field are made of. Both are a plane that is tilted towards an orthographic
// camera; flat things on it face the camera.

constexpr Color grassColor = Color::Hex(0x7ED957);
constexpr Color playerColors[] {Look::sun, Color::Hex(0xFF5CD3)};

// What is drawn over what. Animals and scenery have 0, and are sorted by their distance.
enum MeadowOrder {
    skyOrder = -8,
    grassOrder,
    patchOrder,
    tuftOrder,
    matOrder,
    ropeBehindOrder = -1,
    ropeInFrontOrder = 1,
    weatherOrder,
    signOrder
};

// Puts things on a plane by where they are to be seen: so far right of and above the plane's origin.
class Meadow {
public:
    Meadow(SceneObject& plane, float tiltDegrees) : plane_(plane), tilt_(glm::radians(tiltDegrees)) {}

    static glm::quat Tilt(float degrees); // the rotation of such a plane

    glm::vec3 PointSeenAt(glm::vec2 seen) const; // in the plane

    ShapeRenderer& AddFlat(glm::vec2 seen, glm::vec2 size, int order, const ShapeLook& look) const;
    void AddOval(glm::vec2 seen, glm::vec2 size, int order, const Color& color, float edge = 0) const;
    SpriteRenderer& AddFigure(const std::string& figure, glm::vec2 foot, float size) const;
    void AddProp(const std::string& toy, glm::vec2 foot, float scale) const;
    void AddFence(float height, float halfLength) const;
    void AddTufts(const Rect& seen, int count) const;

private:
    SceneObject& AddUpright(glm::vec2 seen) const;

    SceneObject& plane_;
    float tilt_;
};

// A canvas that stands above a point of an object and faces the camera, in pixels of a screen of 1080.
Canvas& AddSignboard(SceneObject& parent, float height);

// How far it is to the next animal.
class UnlockProgress : public Component {
public:
    static UnlockProgress& AddTo(ElementParent parent); // above the parent's middle

    Ref<Label> progressLabel;
    Ref<Graphic> progressBar;
    bool groupsDigits = true; // "1,234"

    void Show(int jumps, int requiredJumps); // both since the animal before
};

Template<ParticleSystem> ConfettiTemplate(); // with applause; it destroys itself

} // namespace JumpRope
