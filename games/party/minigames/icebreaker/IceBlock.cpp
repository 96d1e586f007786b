/*
 * Turns strikes of the owner's picks into lost hit points. A contact counts only in the Normal
 * state, from a pick with the owner's label that is striking; its impulse then decides the damage.
 * The block shows the hit, redraws its number and picture, and tells its observers last.
 */
#include "games/party/minigames/icebreaker/IceBlock.h"

#include "engine/core/Rounding.h"
#include "engine/physics/Collider.h"
#include "gameframework/kit/body/StrikingHand.h"
#include "games/party/art/Effects.h"
#include "games/party/art/Sketch.h"
#include "games/party/core/Players.h"

#include <algorithm>
#include <string>

namespace Bomblin::IceBreaker {

void IceBlock::OnCreated() {
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void IceBlock::SetImages(std::vector<PictureRef> sprites) {
    iceImages_ = std::move(sprites);
    Redraw();
}

void IceBlock::SetHitPoints(int hitPoints) {
    maxHitPoints_ = hitPoints_ = hitPoints;
    Redraw();
}

void IceBlock::RemoveTarget() {
    state_ = State::Disabled;
    object().Destroy();
}

void IceBlock::HandleContact(const Contact& contact) {
    const SceneObject& pick = contact.other->object();
    const bool isOwnersPick = HasLabel(pick, PlayerKey(playerIndex));
    if (state_ != State::Normal || !isOwnersPick || !IsStriking(pick) || contact.points.empty())
        return;
    const ContactPoint& point = contact.points.front();
    // A smaller owner needs less force: an impulse of 4 at size 0.7 counts as 5.7. The cap keeps
    // the reported damage equal to the hit points really lost, so a blow of 2 on a last point
    // reports 1.
    const int damage = std::min(config->DamageOf(point.normalImpulse / SizeOf(nose)), hitPoints_);
    if (damage == 0)
        return;

    hitEffect->Play();
    Flash(point.position, Sketch().Star({0, 0}, 96, 8, 0.5f, white, inkEdge), 0.1f);
    Squash(iceImage->object());
    hitPoints_ -= damage;
    Redraw();
    // Stays last, for an observer may remove the block when no hit points are left.
    targetHitObserver.Raise(damage, playerIndex, *this, hitPoints_);
}

void IceBlock::Redraw() const {
    label->text = std::to_string(hitPoints_);
    const int imageCount = int(iceImages_.size());
    // With 5 hit points and 6 images, a whole block has a wear of 0.2 and shows image 1, and the
    // last point shows image 5. At 0 points the index would be 6, so the range check leaves the
    // picture as it was; it also covers an empty list.
    const float wear = 1 - float(hitPoints_ - 1) / float(maxHitPoints_);
    const int index = RoundHalfToEven(wear * float(imageCount - 1));
    if (index >= 0 && index < imageCount)
        iceImage->picture = iceImages_[index];
}

} // namespace Bomblin::IceBreaker
