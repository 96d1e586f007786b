/*
 * Keeps a cannon in proportion to its player and fires rockets in two steps. SpawnRocket makes the
 * rocket at once, still invisible, and starts the swelling; Launch shows and pushes it when
 * cannonFireDuration has passed. The caller thus gets the rocket early enough to subscribe to its
 * events.
 */
#include "games/party/minigames/rocketwrangler/CannonBehaviour.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/physics/RigidBody.h"
#include "games/party/art/Effects.h"

namespace Bomblin::RocketWrangler {

void CannonBehaviour::OnFrame() {
    // Without a nose the cannon stays as the scene has placed it.
    if (!nose)
        return;
    transform().SetPosition({PlaceFor(nose, placeForAdults_), 0});
    transform().SetLocalScale(glm::vec3(SizeOf(nose)));
}

glm::vec2 CannonBehaviour::Direction() const {
    const Transform& start = rocketSpawnPosition->transform();
    // The two points must not coincide, as a way of length 0 has no direction.
    return glm::normalize(glm::vec2(rocketDirectionPosition->transform().position() - start.position()));
}

RocketAttacker& CannonBehaviour::SpawnRocket(
    const Template<RocketAttacker>& rocketTemplate, const RocketAttackerConfig& config) {
    RocketAttacker& rocket = rocketTemplate.InstantiateAt(rocketSpawnPosition->transform().position());
    rocket.transform().SetAngle(rocketSpawnPosition->transform().angle());
    // Must come before SetConfig, which copies this scale to the mark.
    rocket.transform().SetLocalScale(glm::vec3(SizeOf(nose)));
    rocket.SetConfig(config);

    anim->SetTrigger("launchCannonTrigger");
    // The rocket may be gone when the time comes, hence the Ref and the check.
    CallAfter(gameConfig->cannonFireDuration, [this, loaded = Ref(rocket)] {
        if (loaded)
            Launch(*loaded);
    });
    return rocket;
}

void CannonBehaviour::Launch(RocketAttacker& rocket) const {
    const glm::vec2 direction = Direction();
    rocket.EnableSpriteRenderer();
    // At size 0.5, multiplier 4 and direction (0.6, 0.8) the impulse is (1.2, 1.6).
    rocket.object().Find<RigidBody>()->AddImpulse(
        SizeOf(nose) * gameConfig->cannonLaunchSpeedMultiplier * direction);
    Spray(glm::vec2(rocketSpawnPosition->transform().position()) + 0.15f * direction,
        {.figure = "party-puff", .count = 6, .speed = {0.2f, 0.6f}, .gravity = 0});
    PlaySoundAt(transform().position(), Sound("rocket"));
}

} // namespace Bomblin::RocketWrangler
