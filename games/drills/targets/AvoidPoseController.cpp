/*
 * Tells whether planned targets would lie on a player's body. The pose boxes and circles on the
 * same object are collected once at the start, but their rectangles are built anew for each
 * question, moved by the TwoPlayerAreaTransform according to the present width of the camera
 * picture. GetAllBounds joins the two kinds as the switches allow, and OverLapWithTargets compares
 * the targets with the result.
 */
#include "games/drills/targets/AvoidPoseController.h"

#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/PoseBox.h"
#include "gameframework/kit/body/PoseCircle.h"
#include "games/drills/targets/TwoPlayerAreaTransform.h"

#include <algorithm>

// The dynamic_cast also finds classes derived from T, in the order of the object's components.
template <class T> static std::vector<Ref<T>> FindAllOn(const SceneObject& object) {
    std::vector<Ref<T>> found;
    for (const std::unique_ptr<Component>& component : object.components())
        if (T* match = dynamic_cast<T*>(component.get()))
            found.emplace_back(*match);
    return found;
}

void AvoidPoseController::OnStart() {
    poseBoxes_ = FindAllOn<PoseBox>(object());
    poseCircles_ = FindAllOn<PoseCircle>(object());
    transformer_ = object().Find<TwoPlayerAreaTransform>();
}

// Takes in the frame's own local scale: a size of 16 at a scale of 0.5 gives 8.
float AvoidPoseController::AreaWidth() const {
    const UIRectangle& frame = *gameCore->videoFrameTransform;
    return frame.size().x * frame.transform().localScale().x;
}

// The list is empty without a transformer or on an inactive object, and boxes that are not valid
// at the moment are left out.
std::vector<Rect> AvoidPoseController::GetAllBoxBounds() const {
    std::vector<Rect> bounds;
    if (transformer_ && object().IsActive())
        for (const Ref<PoseBox>& box : poseBoxes_)
            if (box->IsValid())
                bounds.push_back(
                    Rect::FromCenter(transformer_->TransformPosePosition(&*box, AreaWidth()), box->Size()));
    return bounds;
}

std::vector<Rect> AvoidPoseController::GetAllCircleBounds() const {
    std::vector<Rect> bounds;
    if (!transformer_ || !object().IsActive())
        return bounds;
    for (const Ref<PoseCircle>& circle : poseCircles_) {
        const glm::vec3 place = shiftsCirclesLikeBoxes
            ? transformer_->TransformPosePosition(circle->Center(), AreaWidth())
            : transformer_->TransformTargetPosition(circle->Center(), AreaWidth());
        // A default Rect means that the circle has nothing to show now. Only the size is taken
        // from these bounds, as the centre has been moved.
        if (const Rect around = circle->ToBounds(); around != Rect())
            bounds.push_back(Rect::FromCenter(place, around.size()));
    }
    return bounds;
}

std::vector<Rect> AvoidPoseController::GetAllBounds() const {
    std::vector<Rect> bounds = avoidPoseBox ? GetAllBoxBounds() : std::vector<Rect>();
    if (avoidPoseCircle)
        for (const Rect& circle : GetAllCircleBounds())
            bounds.push_back(circle);
    return bounds;
}

bool AvoidPoseController::OverLapWithTargets(const std::vector<Rect>& targets) const {
    const std::vector<Rect> bounds = GetAllBounds();
    return std::any_of(targets.begin(), targets.end(), [&](const Rect& target) {
        return std::any_of(bounds.begin(), bounds.end(), [&](const Rect& bound) {
            // Rectangles that lie apart give a minimum beyond the maximum: 0 to 1 and 2 to 3 give
            // 2 and 1. Without targets or bounds the answer is false.
            const Rect common = target.Intersection(bound);
            return common.min.x <= common.max.x && common.min.y <= common.max.y; // edges count
        });
    });
}
