/*
 * Each call of Play picks at most one note for each hand from the noticed notes in the scene, then
 * reaches for it, or lowers the hand if its side has none.
 */
#include "games/rhythm/demo/CatchDemoPlayer.h"

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/notes/CrazyNote.h"
#include "games/rhythm/notes/InPlaceNote.h"

namespace Rhythm {

static constexpr float wristShare = 0.88f; // the hand is further out than its wrist

void CatchDemoPlayer::GetReady() { body().ComeNearer(stepsNearer); }

void CatchDemoPlayer::Play() {
    // The largest note on each side is the next. The centre is for the right hand.
    std::map<Side, Ref<InPlaceNote>> next;
    const auto sizeOf = [](const Ref<InPlaceNote>& note) {
        return note->noteAnimator->transform().localScale().x;
    };
    for (const Ref<InPlaceNote>& note : ActiveScene().FindAllInChildren<InPlaceNote>()) {
        // The blunder is rolled once for each start time and kept. A new roll at each call would
        // soon let the player catch a note that it was meant to miss.
        const auto [overlooked, isNew] = isOverlooked_.try_emplace(note->noteItem.startTimestamp);
        if (isNew)
            overlooked->second = RollBlunder();
        if (!HasNoticed(*note) || overlooked->second)
            continue;
        Ref<InPlaceNote>& nearest = next[note->transform().position().x < 0 ? Side::Left : Side::Right];
        if (!nearest || sizeOf(note) > sizeOf(nearest))
            nearest = note;
    }

    // It shakes only while no ring is waiting, since the hands are needed there first.
    const bool shakes = next.empty() && ActiveScene().FindInChildren<CrazyNote>();
    body().Do(Exercise::Shake, shakes ? 1 : 0);
    for (const Side hand : {Side::Left, Side::Right}) {
        if (next.contains(hand))
            Reach(hand, glm::mix(Shoulder(hand), glm::vec2(next[hand]->transform().position()), wristShare));
        else
            body().Lower(hand);
    }
}

} // namespace Rhythm
