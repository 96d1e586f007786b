/*
 * Listens to the trigger on its object; the first touch by something with a Character hides the
 * model, plays the optional feedbacks and hands that character to the subclass's Pick.
 */
#include "games/jump/platformer/PickableItem.h"

#include "engine/scene/Ref.h"
#include "games/jump/OptionalFeedbacks.h"

namespace Platformer {

void PickableItem::OnStart() {
    object().Find<Collider>()->triggerEntered.Subscribe(
        *this, [this](const Ref<Collider>& other) { HandleTouch(other); });
}

void PickableItem::HandleTouch(const Ref<Collider>& other) {
    const Ref<Character> picker = other->object().Find<Character>();
    if (!picker || isPicked_)
        return;

    isPicked_ = true;
    if (model)
        model->SetActive(false);
    PlayIfPresent(pickFeedbacks);
    Pick(*picker);
}

} // namespace Platformer
