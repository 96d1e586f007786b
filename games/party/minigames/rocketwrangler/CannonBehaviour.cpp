#include "games/party/minigames/rocketwrangler/CannonBehaviour.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Rotation.h"
#include "engine/motion/Easing.h"
#include "engine/motion/Property.h"
#include "engine/motion/Tween.h"
#include "engine/physics/RigidBody.h"
#include "games/party/art/Effects.h"

namespace Bomblin::RocketWrangler {

constexpr float swollenScale = 1.2f;

void CannonBehaviour::OnFrame() {
    if (!nose)
        return;
    transform().SetPosition({PlaceFor(nose, placeForAdults_), 0});
    transform().SetLocalScale(glm::vec3(SizeOf(nose)));
}

glm::vec2 CannonBehaviour::Direction() const {
    const Transform& start = rocketSpawnPosition->transform();
    return glm::normalize(glm::vec2(rocketDirectionPosition->transform().position() - start.position()));
}

RocketAttacker& CannonBehaviour::SpawnRocket(
    const Template<RocketAttacker>& rocketTemplate, const RocketAttackerConfig& config) {
    RocketAttacker& rocket = rocketTemplate.InstantiateAt(rocketSpawnPosition->transform().position());
    rocket.transform().SetAngle(rocketSpawnPosition->transform().angle());
    rocket.transform().SetLocalScale(glm::vec3(SizeOf(nose)));
    rocket.SetConfig(config);

    if (barrel)
        Animate(LocalScaleOf(*barrel), glm::vec3(swollenScale),
            {.seconds = gameConfig->cannonFireDuration, .easing = Easing::InQuadratic});
    CallAfter(gameConfig->cannonFireDuration, [this, loaded = Ref(rocket)] {
        Squash(barrel);
        if (loaded)
            Launch(*loaded);
    });
    return rocket;
}

void CannonBehaviour::Launch(RocketAttacker& rocket) const {
    const glm::vec2 direction = Direction();
    rocket.EnableSpriteRenderer();
    rocket.object().Find<RigidBody>()->AddImpulse(
        SizeOf(nose) * gameConfig->cannonLaunchSpeedMultiplier * direction);
    Spray(glm::vec2(rocketSpawnPosition->transform().position()) + 0.15f * direction,
        {.figure = "party-puff", .count = 6, .speed = {0.2f, 0.6f}, .gravity = 0});
    PlaySoundAt(transform().position(), Sound("rocket"));
}

} // namespace Bomblin::RocketWrangler
