/*
 * Collects the wanted paddle positions for one poll and packs them as fixed-point input for the
 * simulation. Screen points are converted by way of the paddle plane and the camera, while body
 * points come ready from the followers. Both end in one list, and the place in that list decides
 * the input slot.
 */
#include "games/pong/input/VidirIrorQuantumInput.h"

#include "engine/input/Pointer.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "foundation/configuration/Utils.h"

namespace VidirIror {

VidirIrorInput VidirIrorQuantumInput::PollInput(int player, VidirIrorGameMode mode) const {
    // Against the computer, player 1 gets empty input, or the local player's hands would steer
    // that side as well.
    if (player >= 1 && mode == VidirIrorGameMode::PlayerVsComputer)
        return {};

    std::vector<glm::vec2> positions;
    if (Utils::isEditor())
        AddScreenPointToNormalizedPosition(positions, PointerPosition());
    for (const Touch& touch : ScreenTouches()) {
        if (!Utils::isProduction() && touch.phase != TouchPhase::Ended
            && touch.phase != TouchPhase::Cancelled)
            AddScreenPointToNormalizedPosition(positions, touch.position);
    }
    for (const Ref<VidirIrorPoseNodeFollower>& follower : poseNodeFollowers) {
        if (follower->object().IsActiveInScene() && follower->position())
            positions.push_back(*follower->position());
    }

    VidirIrorInput input;
    for (int index = 0; index < std::ssize(positions); ++index) {
        const glm::vec2 position = positions[index];
        // Clamping works on each axis by itself: (0.7, 0.2) becomes (0.5, 0.2).
        input.Set(index, ToFixed(keepsPaddlesInCourt ? glm::clamp(position, -0.5f, 0.5f) : position));
    }
    return input;
}

void VidirIrorQuantumInput::AddScreenPointToNormalizedPosition(
    std::vector<glm::vec2>& positions, glm::vec2 screenPoint) const {
    // A point that can't be converted adds no entry, so the next position takes its slot.
    if (const auto position = VidirIrorPaddleUtils::ConvertScreenPointToNormalizedPosition(
            screenPoint, paddlePlaneRect, *camera))
        positions.push_back(*position);
}

} // namespace VidirIror
