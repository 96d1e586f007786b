#include "games/drills/whackamole/MoleDemoPlayer.h"

#include "engine/camera/VirtualPlayers.h"
#include "engine/physics/Collider.h"
#include "games/drills/whackamole/MoleCharacter.h"

namespace WhackAMole {

constexpr float windUpHeight = 0.4f;

// So that only the upper body is seen, and hands get down to the lawn. The taller one of two would stand
// behind the hearts.
static float NearerMeters() { return VirtualPlayers::Current().count() == 1 ? 0.9f : 0.5f; }

void MoleDemoPlayer::GetReady() { body().ComeNearer(NearerMeters()); }

bool MoleDemoPlayer::LooksHarmless(const MoleCharacter& mole) {
    return !mole.invincible || isMistaken_.try_emplace(&mole, RollBlunder()).first->second;
}

Ref<MoleCharacter> MoleDemoPlayer::NextMole() {
    const bool isAlone = VirtualPlayers::Current().count() == 1;
    Ref<MoleCharacter> next;
    for (const Ref<MoleCharacter>& mole : ActiveScene().FindAllInChildren<MoleCharacter>()) {
        const bool isOwn = isAlone || (mole->transform().position().x < 0) == (playerIndex == 0);
        const bool isWorthIt = isOwn && mole->IsEnabled() && !mole->dismissed() && LooksHarmless(*mole);
        if (isWorthIt && HasNoticed(*mole) && (!next || mole->timeout() < next->timeout()))
            next = mole;
    }
    return next;
}

// A blow comes from above, so that it sweeps no other mole; a helmet needs a second one.
void MoleDemoPlayer::Play() {
    body().Relax();
    body().ComeNearer(NearerMeters());
    body().RaiseGuard();
    const Ref<MoleCharacter> mole = NextMole();
    if (!mole) {
        isWindingUp_ = true;
        return;
    }
    const Rect head = mole->object().Find<Collider>()->bounds();
    const glm::vec2 goal = head.center() + glm::vec2(0, isWindingUp_ ? windUpHeight : 0);
    const glm::vec2 hand = Hand(Reach(goal));
    if (isWindingUp_) {
        isWindingUp_ = std::abs(hand.x - goal.x) > head.width() * 0.7f || hand.y < head.max.y + 0.1f;
    } else if (glm::distance(hand, goal) < head.width() / 5) {
        isWindingUp_ = true;
        isMistaken_[&*mole] = false; // now it hurts
    }
}

} // namespace WhackAMole
