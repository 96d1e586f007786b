#include "games/drills/targets/DemoPlayer.h"

#include "engine/camera/VirtualCamera.h"
#include "engine/core/World.h"
#include "engine/ui/UIRectangle.h"
#include "gameframework/ingame/ARGameCore.h"
#include "games/drills/targets/HittableTarget.h"
#include "pose/CvDetectionManager.h"
#include "pose/frames/FrameInformation.h"

using virtualplayer::Side;

// The camera's picture is shown like a mirror: what is at the right there is at the left here.
static glm::vec2 PicturePoint(const glm::vec3& place, glm::vec2 pictureSize) {
    return {0.5f - place.x / pictureSize.x, 1 - place.y / pictureSize.y};
}

void DemoPlayer::OnStart() {
    const Ref<ARGameCore> core = World::Current().scenes.root().FindInChildren<ARGameCore>();
    core->detectionManager->captureCameraFrame.Subscribe(
        *this, [=, this](const FrameInformation&) { Look(core->videoFrameTransform->size()); });
}

// One after the other: two may be too far apart for both arms.
Ref<HittableTarget> DemoPlayer::NextTarget() const {
    for (const Ref<HittableTarget>& target : ActiveScene().FindAllInChildren<HittableTarget>()) {
        const bool isSeen = Now().realSeconds() - target->timeStart() > secondsToReact;
        if (isSeen && target->IsEnabled() && target->state() != HittableTarget::State::Avoid)
            return target;
    }
    return {};
}

void DemoPlayer::Look(glm::vec2 pictureSize) const {
    virtualplayer::VirtualPlayer& player = World::Current().services.Get<VirtualPlayers>()[playerIndex];
    player.Lower(Side::Left);
    player.Lower(Side::Right);
    if (const Ref<HittableTarget> target = NextTarget()) {
        const glm::vec2 point = PicturePoint(target->transform().position(), pictureSize);
        player.Reach(point.x < player.KeyPoints()[0].x ? Side::Right : Side::Left, point);
    }
}
