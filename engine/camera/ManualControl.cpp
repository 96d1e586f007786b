#include "engine/camera/ManualControl.h"

#include "engine/core/Time.h"
#include "engine/input/Keys.h"
#include "engine/input/Pointer.h"
#include "engine/render/Screen.h"

#include <algorithm>

using virtualplayer::Exercise;
using virtualplayer::Side;
using virtualplayer::VirtualPlayer;

static constexpr double handRestSeconds = 1.5;
static constexpr float pushUpDepth = 0.6f;
static constexpr float hopsPerMinute = 120;
static constexpr float distanceStep = 0.3f;  // metres
static constexpr float fullLeanWidth = 0.1f; // of the picture, between the hips and the pointer

static constexpr std::pair<Control, Key> keys[] {{Control::BothHands, Key::LeftShift},
    {Control::Alone, Key::LeftControl}, {Control::Walk, Key::G}, {Control::Squat, Key::C},
    {Control::Lean, Key::V}, {Control::TiltHead, Key::N}, {Control::Kick, Key::F}, {Control::Punch, Key::E},
    {Control::PushUp, Key::Z}, {Control::Hop, Key::Y}, {Control::Shake, Key::B}, {Control::Run, Key::I},
    {Control::TakePose, Key::M}, {Control::Dribble, Key::O}, {Control::ReachWithBall, Key::Tab},
    {Control::StepBack, Key::Comma}, {Control::ComeNearer, Key::Period}};

// With these, the pointer leads something else than a hand.
static constexpr Control othersThanHands[] {Control::Walk, Control::Lean, Control::TiltHead, Control::Kick,
    Control::Punch, Control::Shake, Control::Run, Control::TakePose, Control::ReachWithBall};

// Until the foot has been at its goal for a moment, and until tall players are down, too.
static double ShortestSeconds(Control control) {
    return control == Control::Kick ? 0.7 : control == Control::Squat ? 0.6 : 0;
}

// The picture is shown mirrored, whole, and as large as the window allows.
static glm::vec2 PicturePoint(glm::vec2 screenPoint) {
    const glm::vec2 window = Screen::Current().size();
    const glm::vec2 shape(virtualplayer::CameraView().aspect, 1);
    const glm::vec2 picture = shape * std::min(window.x / shape.x, window.y);
    return glm::clamp(0.5f - (screenPoint - window / 2.0f) / picture, 0.0f, 1.0f);
}

static int NearestPlayer(const VirtualPlayers& players, float x) {
    int nearest = 0;
    for (int i = 1; i < players.count(); ++i)
        if (std::abs(players.PlaceOf(i) - x) < std::abs(players.PlaceOf(nearest) - x))
            nearest = i;
    return nearest;
}

ManualControl::ManualControl() : pointer_(PointerPosition()) {}

// A pointer that rests lets go of the hand: it may just lie where the last button was. Only a hand that a
// game has chosen stays up. A kick or squat that was begun is finished, however short its key was pressed.
ManualControl::Controls ManualControl::ReadControls(bool isOneHandPlaying) {
    if (PointerPosition() != pointer_)
        handUpUntil_ = Now().realSeconds() + handRestSeconds;
    pointer_ = PointerPosition();

    Controls held;
    for (const auto& [control, key] : keys) {
        double& end = earliestEnds_[std::size_t(control)];
        if (WentDown(key))
            end = Now().realSeconds() + ShortestSeconds(control);
        held[std::size_t(control)] = IsHeld(key) || Now().realSeconds() < end;
    }
    const bool leadsHand =
        std::ranges::none_of(othersThanHands, [&](Control control) { return held[std::size_t(control)]; });
    if (!leadsHand)
        handUpUntil_ = 0;
    held[std::size_t(Control::Jump)] = IsHeld(PointerButton::Right);
    held[std::size_t(Control::HoldHand)] = IsHeld(PointerButton::Left)
        || held[std::size_t(Control::BothHands)] || Now().realSeconds() < handUpUntil_
        || (isOneHandPlaying && leadsHand);
    return held;
}

void ManualControl::Update(VirtualPlayers& players) {
    const Controls held = ReadControls(players.playingHand.has_value());
    const glm::vec2 point = PicturePoint(pointer_);
    const int leader = NearestPlayer(players, point.x);
    for (int i = 0; i < players.count(); ++i) {
        const bool takesPart = i == leader || !held[std::size_t(Control::Alone)];
        const float mirror = (i - leader) % 2 == 0 ? 1 : -1;
        Orders& orders = orders_[std::size_t(i)];
        orders.heldBefore = orders.held;
        orders.held = takesPart ? held : Controls();
        orders.point = {players.PlaceOf(i) + mirror * (point.x - players.PlaceOf(leader)), point.y};
        orders.hand = players.playingHand;

        if (orders.Ends(Control::TakePose))
            players[i].Relax();
        HandleBall(players[i], orders);
        MoveLimbs(players[i], orders);
        MoveBody(players[i], orders);
        if (orders.IsHeld(Control::TakePose))
            players[i].TakePose(players.offeredPose);
    }
}

void ManualControl::MoveLimbs(VirtualPlayer& player, const Orders& orders) {
    const Side near = player.SideOf(orders.point);
    if (orders.Concerns(Control::HoldHand) || orders.Ends(Control::Punch))
        player.FoldHands(); // what nobody moves shall touch nothing, also on its way
    for (const Side side : virtualplayer::sides)
        if (orders.Concerns(Control::Kick))
            player.PutDown(side);
    if (orders.IsHeld(Control::HoldHand)) {
        const Side hand = player.ballHand() ? Other(*player.ballHand()) : orders.hand.value_or(near);
        player.Reach(hand, orders.point);
    }
    if (orders.IsHeld(Control::BothHands)) {
        const float middle = player.PointOf(virtualplayer::Bone::Pelvis).x;
        player.Reach(Other(near), {2 * middle - orders.point.x, orders.point.y});
    }
    if (orders.IsHeld(Control::Punch)) {
        player.RaiseGuard();
        player.Punch(near);
    }
    if (orders.IsHeld(Control::Kick))
        player.ReachWithFoot(near, orders.point);
    if (orders.IsHeld(Control::ReachWithBall) && player.ballHand())
        player.ReachWithBall(orders.point);
}

void ManualControl::MoveBody(VirtualPlayer& player, const Orders& orders) {
    const auto amount = [&](Control control) { return orders.IsHeld(control) ? 1.0f : 0.0f; };
    const float toTheLeft = (orders.point.x - player.PointOf(virtualplayer::Bone::Pelvis).x) / fullLeanWidth;
    const float nearer = virtualplayer::CameraView().distance - player.view().distance;

    if (orders.IsHeld(Control::Jump))
        player.Jump();
    if (orders.IsHeld(Control::Walk))
        player.StepTo(player.view().WorldPoint(orders.point, 0).x);
    if (orders.IsHeld(Control::ComeNearer))
        player.ComeNearer(nearer + distanceStep);
    if (orders.IsHeld(Control::StepBack))
        player.ComeNearer(nearer - distanceStep);
    if (orders.Concerns(Control::Squat))
        player.Squat(amount(Control::Squat));
    if (orders.Concerns(Control::Lean))
        player.Lean(Side::Left, toTheLeft * amount(Control::Lean));
    if (orders.Concerns(Control::TiltHead))
        player.TiltHead(Side::Left, toTheLeft * amount(Control::TiltHead));
    if (orders.Concerns(Control::Hop))
        player.KeepHopping(hopsPerMinute * amount(Control::Hop));
    if (orders.Concerns(Control::Shake))
        player.Do(Exercise::Shake, amount(Control::Shake));
    if (orders.Concerns(Control::Run))
        player.Do(Exercise::Run, amount(Control::Run));
    if (orders.Begins(Control::PushUp))
        player.PushUp(pushUpDepth);
    if (orders.Ends(Control::PushUp))
        player.GetUp();
}

void ManualControl::HandleBall(VirtualPlayer& player, const Orders& orders) {
    const std::optional<Side> hand = player.ballHand();
    if (orders.Ends(Control::ReachWithBall) && hand)
        player.Dribble(*hand);
    if (orders.Begins(Control::Dribble))
        player.Dribble(hand ? Other(*hand) : Side::Right);
}
