/*
 * Turns a standing player's rectangle into the area to squat into, marks its upper edge with a
 * dashed line, and passes on what the detector finds. SetDetectorConfig has to come before the
 * first pose, because HandlePoseDetected uses the detector made there. Each pose updates that
 * detector, and a hit at the right height goes out as an event with the player's index.
 */
#include "games/party/minigames/eggdrop/SquatBodyAreaTarget.h"

#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/render/Camera.h"
#include "engine/render/Color.h"
#include "engine/ui/Look.h"
#include "games/party/art/Effects.h"
#include "games/party/art/PartyLook.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchRenderer.h"
#include "games/party/core/Players.h"

#include <algorithm>

namespace Bomblin::EggDrop {

// The standing height, less what stands out of the picture too far.
float SquatBodyAreaTarget::HeightWithin(
    const Rect& standing, const EggDropGameRuleConfig& config, float pictureHeight) {
    // With nothing allowed below the picture, a player from -0.5 to 1.5 in a picture 2 high counts
    // as 1.5 tall. A negative excess means there is room left, and must not add height.
    const float height = standing.height();
    const float topExcess = standing.max.y - config.standingRectTopExtrusionLimit * height - pictureHeight;
    const float bottomExcess = config.standingRectBottomExtrusionLimit * height - standing.min.y;
    return height - std::max(0.f, topExcess) - std::max(0.f, bottomExcess);
}

Rect SquatBodyAreaTarget::AreaFor(
    const Rect& standing, const EggDropGameRuleConfig& config, glm::vec2 pictureSize) {
    const float height = HeightWithin(standing, config, pictureSize.y);
    const glm::vec2 size(standing.width(), config.squatHeightMultiplier * height);
    // The trimmed height stays centered on the player, and the area takes its lower part. Across,
    // the picture runs from minus half its width to plus half; upwards, from 0.
    glm::vec2 corner = standing.center() - glm::vec2(size.x, height) / 2.f;
    // The left edge is applied last, so an area wider than the picture starts at that edge.
    corner.x = std::max(std::min(corner.x, pictureSize.x / 2 - size.x), -pictureSize.x / 2);
    corner.y = std::max(corner.y, 0.f);
    return Rect::FromSize(corner, size);
}

// On both sides of the player, so that it covers no face.
static Sketch DashedLine(const Color& color) {
    Sketch half;
    for (const float x : {130.f, 188.f, 246.f})
        half.Line({{x, 0}, {x + 28, 0}}, 12, color, {Look::casing});
    // Up is negative in a sketch, so this arrowhead points down at the middle dash.
    half.Line({{178, -66}, {202, -40}, {226, -66}}, 12, color, {Look::casing});
    return Sketch().Add(half, {0, 0}).Add(half, {0, 0}, {.isFlipped = true});
}

void SquatBodyAreaTarget::SetDetectorConfig(const Config& config) {
    hitDetector_.emplace(config);
    playerIndex_ = config.playerIndex;
    targetContainer_ =
        AddSketch(object(), DashedLine(PlayerColor(playerIndex_)), DrawOrder::scenery).object();
    targetContainer_->transform().SetPosition(
        {SideOf(playerIndex_) * worldWidth / 4, config.hitArea.max.y, 0});
}

void SquatBodyAreaTarget::HandlePoseDetected(const PoseDetection& detection) {
    hitDetector_->Update(detection);
    // Both ways of a squat are reported, down and up; only the way down squashes the line.
    const std::optional<HitResult>& hit = hitDetector_->LatestHitResult();
    if (!hit || !hit->perfectHeight)
        return;
    if (hit->position == SquatPosition::Down)
        Squash(*targetContainer_);
    squatPositionObserver.Raise({hit->point, detection.frameSize, hit->position, playerIndex_});
}

void SquatBodyAreaTarget::OnFrame() {
    const Input& input = Input::Current();
    // A click goes around the detector, straight to a point of the world.
    if (allowSpawnOnClick && input.buttonPress(PointerButton::Left).wentDown)
        devSpawnEggObserver.Raise(Camera::Main()->ToWorld(input.pointerPosition()));
}

} // namespace Bomblin::EggDrop
