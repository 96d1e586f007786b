#include "games/rhythm/demo/SlashDemoPlayer.h"

#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"
#include "games/rhythm/beatmap/NoteItem.h"
#include "games/rhythm/setup/GameSetupStatus.h"
#include "games/rhythm/setup/SlashActionSetupController.h"

#include <array>

namespace Rhythm {

static constexpr float strokeLead = 0.1f;    // seconds from the start of a swing to its fastest point
static constexpr float followThrough = 0.2f; // and how long it goes on past the line
static constexpr float dodgeLead = 0.35f;
static constexpr float blunder = 1; // seconds late: too late

// From the shoulder, in world units: the middle of a swing, and how far it goes to either side of that.
static constexpr glm::vec2 swingCenter {0.3f, -0.08f};
static constexpr glm::vec2 swingReach {0.2f, 0.3f};

static glm::vec2 VectorOf(NoteHitDirection direction) {
    static constexpr std::array<glm::vec2, 5> vectors {{{0, -1}, {0, 1}, {0, -1}, {-1, 0}, {1, 0}}};
    return vectors.at(std::size_t(direction));
}

void SlashDemoPlayer::GetReady() {
    body().ComeNearer(stepsNearer);
    const auto practice = ActiveScene().FindInChildren<SlashActionSetupController>();
    isPractising_ = practice && practice->GetSetupStatus() == GameSetupStatusValue::Started;
    if (!isPractising_)
        return;
    const float height = std::fmod(Now().gameSeconds(), 1.2) < 0.6 ? 1 : -1;
    PutHand(Side::Left, {0, height});
    PutHand(Side::Right, {0, height});
}

void SlashDemoPlayer::Play() {
    if (isPractising_)
        return;
    notes_ = ActiveScene().FindAllInChildren<LaneNote>();
    PlayHand(Side::Left, 0);
    PlayHand(Side::Right, 1);
    PlayBody();
}

// By how far it still is from the line.
std::optional<SlashDemoPlayer::Coming> SlashDemoPlayer::NextOn(int lane) {
    for (const Ref<LaneNote>& note : notes_) {
        if (note->noteItem.targetLane != lane || !HasNoticed(*note))
            continue;
        const auto [error, isNew] = timingErrors_.try_emplace(note->noteItem.startTimestamp);
        if (isNew)
            error->second = RollBlunder() ? blunder : RollTimingError();

        // Past the line a ball brakes, and fades instead.
        const float seconds = note->FinishedMoving()
            ? (note->noteSkin->color.alpha - 1) * note->defaultFadeOutDuration
            : glm::length(note->transform().localPosition()) / note->speed;
        if (seconds + error->second > -followThrough)
            return Coming {note, seconds + error->second};
    }
    return {};
}

static glm::vec2 FromShoulder(virtualplayer::Side hand, glm::vec2 direction) {
    const float outward = hand == virtualplayer::Side::Left ? -1 : 1;
    return swingCenter * glm::vec2(outward, 1) + direction * swingReach;
}

// From the place where the player stood at first: after a step aside, each swing would lead further away.
void SlashDemoPlayer::PutHand(Side hand, glm::vec2 direction) {
    const glm::vec2 home = Shoulder(hand) + glm::vec2(HomeX() - Hips().x, 0);
    Reach(hand, home + FromShoulder(hand, direction));
}

// The picture is a mirror image of the world, and its rows grow downwards.
glm::vec2 SlashDemoPlayer::SwingPoint(Side hand, glm::vec2 direction) {
    constexpr glm::vec2 pictureInWorld(32.0f / 9, 2);
    const virtualplayer::VirtualPlayer& player = VirtualPlayers::Current()[0];
    const float fromHome =
        player.PointOf(virtualplayer::Bone::Pelvis).x - VirtualPlayers::Current().PlaceOf(0);
    const glm::vec2 shoulder = player.PointOf(OnSide(hand, virtualplayer::Bone::LeftUpperArm));
    return shoulder - glm::vec2(fromHome, 0) - FromShoulder(hand, direction) / pictureInWorld;
}

void SlashDemoPlayer::PlayHand(Side hand, int lane) {
    const std::optional<Coming> next = NextOn(lane);
    if (!next) {
        PutHand(hand, {0, -0.8f});
        return;
    }
    const glm::vec2 direction = VectorOf(next->note->noteItem.hitDirection);
    PutHand(hand, next->secondsLeft > strokeLead ? -direction : direction);
}

void SlashDemoPlayer::PlayBody() {
    const auto isDue = [this](int lane, float lead) {
        const std::optional<Coming> next = NextOn(lane);
        return next && next->secondsLeft < lead;
    };
    body().Squat(isDue(2, 2 * strokeLead) ? 0.5f : 0);
    const bool leansLeft = isDue(4, dodgeLead);
    const bool leansRight = isDue(3, dodgeLead);
    body().Lean(leansLeft ? Side::Left : Side::Right, leansLeft || leansRight ? 1 : 0);
}

} // namespace Rhythm
