/*
 * Turns a game's world positions into orders for a drawn player. OnFrame waits until the drawn
 * player of this index exists, sends it to its place once, applies the skill, then calls GetReady
 * and, if the skill plays, Play. Orders to hands and feet go through AimAt, which adds the skill's
 * error, and ToPicture; positions of the body come back through ToWorld, its inverse. Both
 * conversions rest on PictureArea.
 */
#include "gameframework/demo/DemoPlayerBase.h"

#include "engine/camera/Cameras.h"
#include "engine/camera/VirtualPlayers.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/ui/UIRectangle.h"

using virtualplayer::Bone;
using virtualplayer::Side;

static Rect PictureArea(const Ref<UIRectangle>& videoFrame) {
    if (!videoFrame)
        return Rect::FromCenter({0, 1}, {32.0f / 9, 2});
    const std::array<glm::vec3, 4> corners = videoFrame->worldCorners();
    return {glm::min(corners[0], corners[2]), glm::max(corners[0], corners[2])};
}

void DemoPlayerBase::OnCreated() { demo_ = World::Current().services.Get<Cameras>().BeginDemo(); }

void DemoPlayerBase::OnFrame() {
    if (playerIndex >= VirtualPlayers::Current().count())
        return; // the game does not look for so many yet
    if (!isInPlace_)
        VirtualPlayers::Current().SendToPlace(playerIndex);
    isInPlace_ = true;

    // What was asked about in the last frame moves to seenBefore_ and seenSince_ starts empty, so
    // a thing not asked about for one frame is forgotten.
    seenBefore_ = std::exchange(seenSince_, {});
    body().SetQuickness(skill().quickness);
    if (!skill().plays)
        body().Relax();
    GetReady();
    if (skill().plays)
        Play();
}

virtualplayer::VirtualPlayer& DemoPlayerBase::body() const { return VirtualPlayers::Current()[playerIndex]; }

// The picture is shown like a mirror, and its rows grow downwards.
glm::vec2 DemoPlayerBase::ToPicture(glm::vec2 position) const {
    // In the usual area, from (-1.78, 0) to (1.78, 2), the world's (-0.89, 2) becomes (0.75, 0).
    const Rect area = PictureArea(videoFrame);
    return (area.max - position) / area.size();
}

glm::vec2 DemoPlayerBase::ToWorld(glm::vec2 picturePoint) const {
    const Rect area = PictureArea(videoFrame);
    return area.max - picturePoint * area.size();
}

// The error wanders slowly, so that a sloppy hand finds its goal in the end.
glm::vec2 DemoPlayerBase::AimAt(glm::vec2 position) const {
    // The index shifts the phase, so that players do not stray alike. An aimError of 0.14 moves
    // each axis by at most 0.14.
    const double time = Now().realSeconds() + 10 * playerIndex;
    return ToPicture(position + skill().aimError * glm::vec2(std::sin(2.3 * time), std::cos(1.7 * time)));
}

Side DemoPlayerBase::Reach(glm::vec2 position) {
    const std::optional<Side> ballHand = body().ballHand();
    // A hand that holds the ball keeps it: the other one reaches.
    const Side hand = ballHand ? Other(*ballHand) : body().SideOf(ToPicture(position));
    Reach(hand, position);
    return hand;
}

void DemoPlayerBase::Reach(Side hand, glm::vec2 position) { body().Reach(hand, AimAt(position)); }

void DemoPlayerBase::ReachWithBothHands(glm::vec2 position, glm::vec2 otherPosition) {
    // The smaller x goes to the left hand, so the arms do not cross; at equal x the right one
    // takes `position`.
    const Side hand = position.x < otherPosition.x ? Side::Left : Side::Right;
    Reach(hand, position);
    Reach(Other(hand), otherPosition);
}

Side DemoPlayerBase::ReachWithFoot(glm::vec2 position) {
    const Side foot = position.x < Hips().x ? Side::Left : Side::Right;
    ReachWithFoot(foot, position);
    return foot;
}

void DemoPlayerBase::ReachWithFoot(Side foot, glm::vec2 position) {
    body().ReachWithFoot(foot, AimAt(position));
}

void DemoPlayerBase::ReachWithBall(glm::vec2 position) { body().ReachWithBall(AimAt(position)); }

// Goes from the game's world through the picture to the body's own world, of which only x is used.
// No aim error is added.
void DemoPlayerBase::WalkTo(float x) { body().StepTo(body().view().WorldPoint(ToPicture({x, 0}), 0).x); }

glm::vec2 DemoPlayerBase::PositionOf(Bone bone) const { return ToWorld(body().PointOf(bone)); }

glm::vec2 DemoPlayerBase::Hand(Side side) const { return PositionOf(OnSide(side, Bone::LeftHand)); }

glm::vec2 DemoPlayerBase::Shoulder(Side side) const { return PositionOf(OnSide(side, Bone::LeftUpperArm)); }

glm::vec2 DemoPlayerBase::Foot(Side side) const { return PositionOf(OnSide(side, Bone::LeftFoot)); }

glm::vec2 DemoPlayerBase::Head() const { return ToWorld(body().Nose()); }

glm::vec2 DemoPlayerBase::Hips() const { return PositionOf(Bone::Pelvis); }

float DemoPlayerBase::HomeX() const { return ToWorld({VirtualPlayers::Current().PlaceOf(playerIndex), 0}).x; }

// Carries the time of the first question from frame to frame. First asked at 10.0 with 0.3 seconds
// to react, it is true from 10.3 on. The pointer is only a key and is not followed.
bool DemoPlayerBase::HasNoticed(const Component& thing) {
    const auto before = seenBefore_.find(&thing);
    const double since = before == seenBefore_.end() ? Now().realSeconds() : before->second;
    seenSince_[&thing] = since;
    return HasReactedTo(Now().realSeconds() - since);
}

float DemoPlayerBase::RollTimingError() const { return skill().timingError * Rng().Between(-1, 1); }

bool DemoPlayerBase::RollBlunder() const { return Rng().Between(0, 1) < skill().blunderChance; }
