/*
 * Moves the meadow within its own plane by pointer, by tween or by its own momentum, and reports
 * taps on animals. A press records where it began, holding turns it into a drag once it has moved
 * far enough, and the release either keeps the dragged offset or looks for an animal under the
 * pointer. Between touches the remaining velocity carries the meadow on and an offset beyond the
 * radius is pulled back. The committed offset and the shown one are kept apart, and they differ
 * during a drag or a tween.
 */
#include "games/jump/skipnik/farm/FarmWorld.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Interface.h"
#include "engine/ui/widgets/Button.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/art/CloudScreen.h"

#include <cmath>

namespace JumpRope {

constexpr float dragThreshold = 4; // pixels
// Half-lives, in seconds
constexpr float velocitySmoothing = 0.1f;
constexpr float glideDecay = 0.5f;
constexpr float outOfBoundsDecay = 0.3f;
constexpr float glideShare = 0.7f; // of the way that the velocity alone would go

static float KeptShare(float halfLife) { return std::exp2(-Now().frameSeconds() / halfLife); }

void FarmWorld::OnCreated() {
    // Origin and axes are taken once. Later moves only shift the meadow along these axes, so it
    // must have its rotation before this and keep it.
    origin_ = transform().position();
    worldRight_ = transform().right();
    worldUp_ = transform().up();
    worldForward_ = transform().forward();
    anchorPosition_ = InPlane(anchorPoint - origin_);
    SetPlanePosition(offset_);
}

// ---- Coordinates -------------------------------------------------------------------------------------

glm::vec2 FarmWorld::InPlane(const glm::vec3& way) const {
    // The part along the plane's normal is dropped.
    return {glm::dot(way, worldRight_), glm::dot(way, worldForward_)};
}

void FarmWorld::SetPlanePosition(glm::vec2 offset) {
    shownOffset_ = offset;
    const glm::vec2 position = offset + anchorPosition_;
    // Computed from the fixed origin and not from the current position, so rounding errors do not
    // add up over many frames.
    transform().SetPosition(origin_ + worldRight_ * position.x + worldForward_ * position.y);
}

void FarmWorld::SetWorldOffset(glm::vec2 offset) {
    // A tween still running would go on writing its own positions over the new one.
    if (glide_)
        glide_->Kill();
    offset_ = offset;
    offsetVelocity_ = {0, 0};
    SetPlanePosition(offset);
}

void FarmWorld::GlideTo(glm::vec2 offset) {
    // Read first, because SetWorldOffset overwrites the shown offset. The meadow is then put back
    // to this start, and the tween moves just what is shown.
    const glm::vec2 start = shownOffset_;
    SetWorldOffset(offset);
    SetPlanePosition(start);
    glide_ = Animate(PropertyOf(
                         *this, [this] { return shownOffset_; },
                         [this](const glm::vec2& shown) { SetPlanePosition(shown); }),
        offset, {.seconds = 0.35f, .easing = Easing::OutCubic});
}

glm::vec2 FarmWorld::GetOffsetFromWorldPosition(const glm::vec3& point) const {
    return InPlane(point - origin_) - anchorPosition_;
}

glm::vec2 FarmWorld::OffsetThatCenters(const glm::vec3& point) const {
    // The point moves along with the meadow, so the result does not depend on where the meadow is
    // now. With a radius of 1.6, something 2 to the right of the meadow's middle gives (-2, 0),
    // shortened to (-1.6, 0), and ends 0.4 right of the anchor.
    const glm::vec2 offset = InPlane(transform().position() - point);
    return glm::length(offset) > farmRadius ? glm::normalize(offset) * farmRadius : offset;
}

std::optional<glm::vec2> FarmWorld::ScreenPositionToPlanePosition(glm::vec2 screenPoint) const {
    const Ray ray = farmCamera->RayThrough(screenPoint);
    // Cuts the ray with the plane through origin_. A ray parallel to it divides by zero and gives
    // an infinity or NaN, and a plane behind the camera gives a negative distance; both count as a
    // miss.
    const float distance = glm::dot(origin_ - ray.origin, worldUp_) / glm::dot(ray.direction, worldUp_);
    if (!std::isfinite(distance) || distance < 0)
        return std::nullopt;
    return InPlane(ray.origin + ray.direction * distance - origin_);
}

// ---- The pointer, which is also the first finger -----------------------------------------------------

void FarmWorld::OnFrame() {
    // Not joined to the release by an else, so a press and release within one frame still make a
    // tap.
    if (WentDown(PointerButton::Left))
        BeginTouch(PointerPosition());
    if (WentUp(PointerButton::Left))
        EndTouch(PointerPosition());
    else if (IsHeld(PointerButton::Left))
        Drag(PointerPosition());
    else
        GlideAndBounce();
}

void FarmWorld::BeginTouch(glm::vec2 screenPoint) {
    const Ref<SceneObject> touched = Interface::Current().ObjectAt(screenPoint);
    // Only buttons and the cloud screen keep a touch from the meadow; one on other interface
    // elements, such as a label, still drags.
    const bool isUITouch = touched && (touched->FindInParents<Button>() || touched->Find<CloudScreen>());
    beganPosition_ = screenPoint;
    beganPlanePosition_ = isUITouch ? std::nullopt : ScreenPositionToPlanePosition(screenPoint);
    if (beganPlanePosition_)
        SetWorldOffset(shownOffset_); // it may be held on its way
    offsetVelocity_ = {0, 0};
    draggingOffset_ = offset_;
    isDragging_ = false;
}

void FarmWorld::Drag(glm::vec2 screenPoint) {
    const std::optional<glm::vec2> planePosition = ScreenPositionToPlanePosition(screenPoint);
    // Stays set once the threshold is passed, so bringing the finger back to its start does not
    // turn a drag into a tap. It also implies that beganPlanePosition_ has a value, which is read
    // below.
    isDragging_ |= beganPlanePosition_ && glm::distance(screenPoint, beganPosition_) >= dragThreshold;
    if (!isDragging_ || !planePosition || Now().frameSeconds() == 0)
        return;

    // Measured from the start of the touch, with offset_ unchanged until the release. From an
    // offset of 0.2, a drag from 0.5 to 0.9 shows 0.6. The radius does not limit it here.
    const glm::vec2 offset = offset_ + *planePosition - *beganPlanePosition_;
    // The older the velocity, the less it weighs. A finger that rests before it lets go feeds in
    // zeros, so the meadow is not flung.
    offsetVelocity_ = glm::mix(
        (offset - draggingOffset_) / Now().frameSeconds(), offsetVelocity_, KeptShare(velocitySmoothing));
    draggingOffset_ = offset;
    SetPlanePosition(offset);
}

void FarmWorld::EndTouch(glm::vec2 screenPoint) {
    const bool isCancelled =
        !ScreenTouches().empty() && ScreenTouches().front().phase == TouchPhase::Cancelled;
    if (isDragging_) {
        // The velocity is left as it is, for GlideAndBounce to use from the next frame on.
        offset_ = draggingOffset_;
    } else if (beganPlanePosition_ && !isCancelled) {
        const std::optional<RayHit3D> hit = Physics3D::Current().CastRay(farmCamera->RayThrough(screenPoint));
        if (const auto animal =
                hit ? hit->collider->object().Find<JumpRopeCharacter>() : Ref<JumpRopeCharacter>())
            characterTapped.Raise(animal);
    }
    isDragging_ = false;
    beganPlanePosition_.reset();
}

void FarmWorld::GlideAndBounce() {
    // The tween shows positions on the way to offset_; moving the meadow here as well would make
    // it jump.
    if (glide_ && glide_->IsPlaying())
        return;
    constexpr float slowest = 0.01f;
    const glm::vec2 before = offset_;
    if (glm::length(offsetVelocity_) > slowest) {
        const float kept = KeptShare(glideDecay);
        offset_ += offsetVelocity_ * (1 - kept) * glideDecay / std::log(2.0f)
            * glideShare; // the integral of the decay
        offsetVelocity_ *= kept;
    }
    // Only the excess shrinks, by half every 0.3 s. With a radius of 1.6, a length of 2.0 becomes
    // 1.8 after that time. The direction stays the same.
    if (const float length = glm::length(offset_); length > farmRadius)
        offset_ *= std::lerp(farmRadius, length, KeptShare(outOfBoundsDecay)) / length;
    if (offset_ != before)
        SetPlanePosition(offset_);
}

} // namespace JumpRope
