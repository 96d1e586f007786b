/*
 * Plays the drill by reading the laser's line from the scene and moving a body to its free side.
 * Once a laser is noticed, one stance is chosen by cost and kept until the laser is gone; each
 * call of Play then walks, squats or jumps towards it.
 */
#include "games/drills/laserdodge/DodgingDemoPlayer.h"

#include "engine/scene/SceneObject.h"

namespace LaserDodge {

constexpr float safetyMargin = 0.05f;
constexpr float farthestX = 1.35f;

// Takes the greatest depth of eight outline points, four on each side. A squat lowers the eyes to
// 0.68 of their height above the ankles, and the parts between follow. The result is never below
// -1.
float DodgingDemoPlayer::DepthOf(const Stance& stance, const PlaneLine& line) const {
    const float ankles = standingHeights_->x;
    const float eyes = glm::mix(ankles, standingHeights_->y, stance.isLow ? 0.68f : 1);
    const glm::vec2 outline[] = {{0.14f, ankles}, {0.26f, glm::mix(ankles, eyes, 0.45f)},
        {0.2f, glm::mix(ankles, eyes, 0.88f)}, {0.08f, eyes}};
    float depth = -1;
    for (const glm::vec2& part : outline)
        for (const float side : {-1.f, 1.f})
            depth = std::max(depth, line.DepthOf({stance.x + side * part.x, part.y}));
    return depth;
}

// Being safe counts most, then a short way.
DodgingDemoPlayer::Stance DodgingDemoPlayer::ChooseStance(const PlaneLine& line) const {
    const auto costOf = [&](const Stance& stance) {
        // Staying at depth 0 costs 12 * 0.05 = 0.6, so a clear place 0.3 away is better. A squat
        // costs as much as 0.2 of walking.
        const float danger = std::max(0.f, DepthOf(stance, line) + safetyMargin);
        return 12 * danger + std::abs(stance.x - Hips().x) + (stance.isLow ? 0.2f : 0);
    };
    Stance best {Hips().x};
    for (float x = -farthestX; x <= farthestX; x += 0.05f)
        for (const bool isLow : {false, true})
            if (costOf({x, isLow}) < costOf(best))
                best = {x, isLow};
    return best;
}

void DodgingDemoPlayer::Play() {
    // Measured once, at the first call, since a later squat would lower the head.
    if (!standingHeights_)
        standingHeights_ = {Foot(Side::Left).y, Head().y + 0.04f};
    body().SetQuickness(1.4f * skill().quickness);
    const Ref<SceneObject> laser = ActiveScene().FindNamed("LaserBeam");
    if (!laser || !HasNoticed(*laser->children().front()->components().front())) {
        stance_.reset();
        body().Squat(0);
        return;
    }
    const glm::vec2 normal = laser->transform().up();
    // The offset makes the depth 0 on the laser itself, and positive on the side its y axis points
    // to.
    const PlaneLine line {normal, -glm::dot(normal, glm::vec2(laser->transform().position()))};
    // The cost depends on where the hips are, so choosing again on the way could change the goal.
    if (!stance_)
        stance_ = ChooseStance(line);
    WalkTo(stance_->x);
    body().Squat(stance_->isLow ? 1 : 0);
    const bool hasArrived = std::abs(Hips().x - stance_->x) < 0.1f;
    // The blocked side lies below the line here, so leaving the floor moves the body towards the
    // free side.
    if (hasArrived && normal.y < 0 && !body().isJumping())
        body().Jump();
}

} // namespace LaserDodge
