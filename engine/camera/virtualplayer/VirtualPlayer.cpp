#include "engine/camera/virtualplayer/VirtualPlayer.h"

#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>
#include <map>

namespace virtualplayer {

namespace {
constexpr float pi = 3.14159265f;

// Of the springs that move the parts.
constexpr float trunkStiffness = 7, limbStiffness = 11, strikeStiffness = 26, slowStiffness = 4;

constexpr float deepestSquat = 0.38f;
constexpr float deepestStoop = 0.4f; // how much lower the hands get when the back bends, too
constexpr float highestTiptoe = 0.07f;
constexpr float wristDepth = 0.2f; // hands reach for points in a plane a little before the body
constexpr float ankleDepth = 0.12f;
constexpr float stanceWidth = 0.13f; // from the middle to each foot
constexpr float stepLength = 0.1f;   // how far the hips may leave a foot before it follows
constexpr float stepSeconds = 0.2f;
constexpr float farthestAhead = 0.35f; // keeps the player at a walk
constexpr float nearestStep = 2.1f, farthestStep = -1.5f;

constexpr float fullLean = 0.6f; // radians
constexpr float fullHeadTilt = 0.5f;
constexpr float punchSeconds = 0.3f;
constexpr float kickSeconds = 0.45f;

constexpr float dribblingHeight = 0.9f; // of the ball's middle
constexpr float bounceSeconds = 0.64f;
constexpr glm::vec3 ballFromWrist(0, Ball::radius, Ball::radius); // while it is held

glm::vec3 Direction(Side side, float degrees) {
    return {Outwards(side) * std::sin(glm::radians(degrees)), -std::cos(glm::radians(degrees)), 0};
}

// From the root of a posed limb to its end.
glm::vec3 LimbSpan(const Body& body, Side side, Bone leftRoot, LimbAngles::Limb angles) {
    const Bone middle = Bone(int(leftRoot) + 1), end = Bone(int(leftRoot) + 2);
    return glm::distance(body.Joint(leftRoot), body.Joint(middle)) * Direction(side, angles.upper)
        + glm::distance(body.Joint(middle), body.Joint(end)) * Direction(side, angles.lower);
}

// Where the elbow or knee of a posed limb points. A straight limb keeps a little of its usual direction.
glm::vec3 BendDirection(Side side, LimbAngles::Limb angles, glm::vec3 usual) {
    return Direction(side, angles.upper) - Direction(side, angles.lower) + 0.05f * usual;
}

// What is held before the body is held nearer by a child.
float ShareOfAdult(const BodyShape& shape) { return std::min(1.0f, shape.height / woman.height); }

// Making a body takes several frames' time, and players come and go between games. For the main thread.
std::shared_ptr<const Body> BodyOf(const BodyShape& shape) {
    static std::map<std::array<float, 9>, std::shared_ptr<const Body>> bodies;
    const auto& [height, shoulders, chest, waist, hips, bust, limbs, jaw, longHair] = shape;
    std::shared_ptr<const Body>& body =
        bodies[{height, shoulders, chest, waist, hips, bust, limbs, jaw, float(longHair)}];
    if (!body)
        body = std::make_shared<Body>(shape);
    return body;
}
} // namespace

VirtualPlayer::VirtualPlayer(const Look& look, float x)
    : look_(look), body_(BodyOf(look.shape)), skeleton_(body_), homeX_(x) {
    hips_.value = HipsGoal();
    for (const Side side : sides)
        legs_[int(side)].x = x + Outwards(side) * stanceWidth;
    for (int i = 0; i < 30; ++i)
        Step(0.1f); // lets the arms come down
}

// ---- Commands --------------------------------------------------------------------------------------

void VirtualPlayer::Relax() {
    for (const Side side : sides) {
        Lower(side);
        PutDown(side);
    }
    squat_ = lean_ = headTiltGoal_ = 0;
    holdsBall_ = false;
    GetUp();
    KeepHopping(0);
    exercises_.StopAll();
}

void VirtualPlayer::SetQuickness(float factor) { quickness_ = std::clamp(factor, 0.25f, 3.0f); }

void VirtualPlayer::Reach(Side hand, glm::vec2 point) {
    arms_[int(hand)].task = Arm::Task::Reach;
    arms_[int(hand)].goal = view_.WorldPoint(point, wristDepth);
}

void VirtualPlayer::TouchFloor(Side hand) {
    Reach(hand, view_.PicturePoint({homeX_ + 0.45f * Outwards(hand), 0.14f, wristDepth}));
}

void VirtualPlayer::RaiseGuard() {
    for (Arm& arm : arms_)
        arm.task = Arm::Task::Guard;
}

void VirtualPlayer::FoldHands() {
    for (Arm& arm : arms_)
        arm.task = Arm::Task::Fold;
}

void VirtualPlayer::Punch(Side hand) {
    if (arms_[int(hand)].punchSecondsLeft < -punchSeconds)
        arms_[int(hand)].punchSecondsLeft = punchSeconds;
}

void VirtualPlayer::Lower(Side hand) { arms_[int(hand)].task = Arm::Task::Hang; }

void VirtualPlayer::ReachWithFoot(Side foot, glm::vec2 point) {
    PutDown(Other(foot));
    legs_[int(foot)].task = Leg::Task::Reach;
    legs_[int(foot)].goal = view_.WorldPoint(point, ankleDepth);
}

void VirtualPlayer::LiftKnee(Side leg) {
    PutDown(Other(leg));
    legs_[int(leg)].task = Leg::Task::LiftKnee;
}

void VirtualPlayer::Kick(Side foot) {
    if (std::max(legs_[0].kickSecondsLeft, legs_[1].kickSecondsLeft) < -kickSeconds)
        legs_[int(foot)].kickSecondsLeft = kickSeconds;
}

void VirtualPlayer::PutDown(Side foot) { legs_[int(foot)].task = Leg::Task::Stand; }

void VirtualPlayer::StepTo(float x) { homeX_ = x; }

void VirtualPlayer::ComeNearer(float metres) { nearerGoal_ = std::clamp(metres, farthestStep, nearestStep); }

void VirtualPlayer::Squat(float depth) { squat_ = std::clamp(depth, 0.0f, 1.0f); }

void VirtualPlayer::Lean(Side towards, float amount) {
    lean_ = Outwards(towards) * std::clamp(amount, -1.0f, 1.0f);
}

void VirtualPlayer::DuckAside(Side towards) {
    Squat(1);
    Lean(towards);
}

void VirtualPlayer::TiltHead(Side towards, float amount) {
    headTiltGoal_ = Outwards(towards) * std::clamp(amount, -1.0f, 1.0f) * fullHeadTilt;
}

void VirtualPlayer::PushUp(float depth) { pushUpGoal_ = std::clamp(depth, 0.0f, 1.0f); }

void VirtualPlayer::GetUp() { pushUpGoal_.reset(); }

void VirtualPlayer::TakePose(const LimbAngles& pose) {
    for (const Side side : sides) {
        arms_[int(side)].task = Arm::Task::Pose;
        arms_[int(side)].angles = side == Side::Left ? pose.leftArm : pose.rightArm;
        legs_[int(side)].task = Leg::Task::Pose;
        legs_[int(side)].angles = side == Side::Left ? pose.leftLeg : pose.rightLeg;
    }
}

void VirtualPlayer::Jump(float height) { jumps_.Jump(height); }

void VirtualPlayer::KeepHopping(float perMinute) { jumps_.KeepHopping(perMinute); }

void VirtualPlayer::Do(Exercise exercise, float vigor) { exercises_.Set(exercise, vigor); }

void VirtualPlayer::Dribble(Side hand) {
    if (!ball_) {
        ball_.emplace();
        bounceTime_ = 0;
        ballSide_ = {Outwards(hand)};
        ballGrip_ = {};
    } else if (hand != dribblingHand_) {
        Lower(dribblingHand_);
    }
    dribblingHand_ = hand;
    holdsBall_ = false;
    MoveBall(0);
}

void VirtualPlayer::ReachWithBall(glm::vec2 point) {
    if (!ball_)
        Dribble(SideOf(point));
    holdsBall_ = true;
    arms_[int(dribblingHand_)].task = Arm::Task::Reach;
    arms_[int(dribblingHand_)].goal = view_.WorldPoint(point, wristDepth + ballFromWrist.z) - ballFromWrist;
}

void VirtualPlayer::StopDribbling() {
    if (ball_)
        Lower(dribblingHand_);
    ball_.reset();
}

// ---- The ball --------------------------------------------------------------------------------------

std::optional<Side> VirtualPlayer::ballHand() const {
    return ball_ ? std::optional(dribblingHand_) : std::nullopt;
}

// The ball falls, a little faster for the push, and comes up again; the hand stays with it on its highest
// stretch.
void VirtualPlayer::MoveBall(float seconds) {
    if (!ball_)
        return;
    const float outwards = Outwards(dribblingHand_);
    const bool isCaught = holdsBall_ && (bounceTime_ == 0 || bounceTime_ + seconds >= bounceSeconds);
    bounceTime_ = isCaught ? 0 : std::fmod(bounceTime_ + seconds, bounceSeconds);
    ballSide_.Step(outwards, seconds, limbStiffness);
    ballGrip_.Step(isCaught ? 1 : 0, seconds, strikeStiffness);

    const float awayFromHand = 1 - std::abs(2 * bounceTime_ / bounceSeconds - 1); // 1 on the floor
    const float height = glm::mix(dribblingHeight, Ball::radius, awayFromHand * awayFromHand);
    const glm::vec3 bouncing(hips_.value.x + ballSide_.value * 0.45f, height, 0.3f);
    const glm::vec3 held = skeleton_.Joint(OnSide(dribblingHand_, Bone::LeftHand)) + ballFromWrist;
    ball_->center = glm::mix(bouncing, held, ballGrip_.value);
    ball_->turn = glm::mat3_cast(glm::angleAxis(2 * time_, glm::vec3(1, 0, 0)));
    if (holdsBall_)
        return;

    Arm& arm = arms_[int(dribblingHand_)];
    arm.task = Arm::Task::Reach;
    const float handHeight = std::max(height, dribblingHeight - 0.12f) + Ball::radius + 0.05f;
    arm.goal = {hips_.value.x + outwards * 0.43f, handHeight, bouncing.z - 0.08f};
}

// ---- Arms ------------------------------------------------------------------------------------------

// A dribbling hand goes where the body goes, not the other way round.
bool VirtualPlayer::IsReaching(Side hand) const {
    const bool isDribbling = ballHand() == hand && !holdsBall_;
    return arms_[int(hand)].task == Arm::Task::Reach && !isDribbling;
}

// From the hips, so that the arms go where the player goes.
glm::vec3 VirtualPlayer::WristGoal(Side side) const {
    const Arm& arm = arms_[int(side)];
    const float outwards = Outwards(side);
    const glm::vec3 shoulder = skeleton_.Shoulder(side) - skeleton_.Joint(Bone::Pelvis);
    if (arm.punchSecondsLeft > 0)
        return shoulder + glm::vec3(0.02f * outwards, -0.06f, skeleton_.ArmLength());
    switch (arm.task) {
    case Arm::Task::Reach:
        return arm.goal - hips_.value;
    case Arm::Task::Pose:
        return shoulder + LimbSpan(*body_, side, Bone::LeftUpperArm, arm.angles);
    case Arm::Task::Guard:
        return shoulder + ShareOfAdult(look_.shape) * glm::vec3(0.02f * outwards, 0, 0.16f);
    case Arm::Task::Fold: {
        // Nearly as high as when the player stands, to sink through nothing, but never before the face.
        const glm::vec3 chest = skeleton_.Joint(Bone::Chest);
        const float sunk = body_->Joint(Bone::Chest).y - chest.y;
        const glm::vec3 fromChest(0.07f * outwards, std::clamp(sunk, 0.0f, 0.15f) - 0.08f, 0.22f);
        return chest - skeleton_.Joint(Bone::Pelvis) + ShareOfAdult(look_.shape) * fromChest;
    }
    case Arm::Task::Hang:
        break;
    }
    // Clear of the legs.
    const float kick = std::max(0.0f, outwards * legs_[int(side)].lift.value.x);
    const glm::vec3 down =
        glm::normalize(glm::vec3(outwards * (0.4f - 2 * hips_.value.z), 1.3f * kick - 1, 0.15f));
    return shoulder + 0.97f * skeleton_.ArmLength() * down;
}

// Leads a hand around the body instead of through it.
glm::vec3 VirtualPlayer::BeforeBody(glm::vec3 wrist) const {
    const glm::vec3 chest = skeleton_.Joint(Bone::Chest);
    const float size = ShareOfAdult(look_.shape);
    const float aside = (wrist.x - chest.x) / (0.25f * size);
    const float aboveHead = glm::smoothstep(0.15f, 0.28f, wrist.y - skeleton_.Joint(Bone::Head).y);
    const float room = 0.24f * size * (1 - aboveHead) * std::sqrt(std::max(0.0f, 1 - aside * aside));
    wrist.z = std::max(wrist.z, chest.z + room);
    return wrist;
}

void VirtualPlayer::MoveArms(float seconds, Stance& stance) {
    for (const Side side : sides) {
        Arm& arm = arms_[int(side)];
        arm.punchSecondsLeft -= seconds;
        const float stiffness = arm.punchSecondsLeft > 0 ? strikeStiffness : limbStiffness * quickness_;
        arm.wrist.Step(WristGoal(side), seconds, stiffness);
        stance.wrists[int(side)] = BeforeBody(stance.hips + arm.wrist.value);

        glm::vec3 elbow = Stance().elbows[int(side)];
        if (arm.task == Arm::Task::Pose)
            elbow = BendDirection(side, arm.angles, elbow);
        else if (arm.task == Arm::Task::Guard)
            elbow.x *= 0.3f;
        arm.elbowDirection.Step(elbow, seconds, stiffness);
        stance.elbows[int(side)] = arm.elbowDirection.value;
    }
}

// ---- Legs ------------------------------------------------------------------------------------------

glm::vec3 VirtualPlayer::HipJoint(Side side, glm::vec3 hips) const {
    return hips + body_->Joint(OnSide(side, Bone::LeftThigh)) - body_->Joint(Bone::Pelvis);
}

glm::vec3 VirtualPlayer::PosedLeg(Side side) const {
    return LimbSpan(*body_, side, Bone::LeftThigh, legs_[int(side)].angles);
}

std::optional<glm::vec3> VirtualPlayer::AnkleGoal(Side side) const {
    const Leg& leg = legs_[int(side)];
    const glm::vec3 hip = HipJoint(side, hips_.value);
    if (leg.kickSecondsLeft > 0)
        return hip + skeleton_.LegLength() * glm::vec3(0.93f * Outwards(side), -0.2f, 0.3f);
    const bool isWalking = std::abs(HipsGoal().x - hips_.value.x) > 2 * stepLength;
    if (isWalking)
        return std::nullopt;
    switch (leg.task) {
    case Leg::Task::Reach:
        return leg.goal;
    case Leg::Task::Pose:
        return hip + PosedLeg(side);
    case Leg::Task::LiftKnee:
        return hip + glm::vec3(0.1f * Outwards(side), -0.38f, 0.3f);
    case Leg::Task::Stand:
        break;
    }
    return std::nullopt;
}

void VirtualPlayer::TakeSteps(float seconds) {
    const float duration = stepSeconds / quickness_;
    std::array<float, 2> lag;
    for (const Side side : sides)
        lag[int(side)] = hips_.value.x + Outwards(side) * stanceWidth - legs_[int(side)].x;
    // The foot on the side of the way goes first, so that the legs do not cross.
    const Side first = hips_.speed.x > 0 ? Side::Left : Side::Right;
    const Side next = std::abs(lag[int(first)]) > stepLength ? first : Other(first);
    if (legs_[0].progress >= 1 && legs_[1].progress >= 1 && std::abs(lag[int(next)]) > stepLength) {
        legs_[int(next)].next = legs_[int(next)].x + lag[int(next)] + duration * hips_.speed.x;
        legs_[int(next)].progress = 0;
    }
    for (Leg& leg : legs_) {
        if (leg.progress >= 1)
            continue;
        leg.progress += seconds / duration;
        if (leg.progress >= 1)
            leg.x = leg.next;
    }
}

void VirtualPlayer::MoveLegs(float seconds, Stance& stance) {
    TakeSteps(seconds);
    const float heels = std::max(0.0f, jumps_.Height()) + std::max(0.0f, hips_.value.y - StandingHeight());
    stance.toesDown = std::min(0.6f, 5 * heels);
    for (const Side side : sides) {
        Leg& leg = legs_[int(side)];
        leg.kickSecondsLeft -= seconds;
        const glm::vec3 resting = body_->Joint(Bone::LeftFoot);
        const float progress = leg.progress < 1 ? leg.progress : 0;
        const glm::vec3 standing(
            glm::mix(leg.x, leg.next, progress), resting.y + 0.07f * std::sin(pi * progress), resting.z);

        const float stiffness = limbStiffness * quickness_;
        leg.lift.Step(AnkleGoal(side).value_or(standing) - standing, seconds, stiffness);
        glm::vec3 ankle = standing + leg.lift.value;
        ankle.y = std::max(ankle.y, resting.y) + heels;
        stance.ankles[int(side)] = ankle;

        glm::vec3 knee = Stance().knees[int(side)];
        if (leg.task == Leg::Task::Pose)
            knee = BendDirection(side, leg.angles, knee);
        else
            knee.y += 2 * leg.lift.value.y;
        leg.kneeDirection.Step(knee, seconds, stiffness);
        stance.knees[int(side)] = leg.kneeDirection.value;
    }
}

// ---- The trunk -------------------------------------------------------------------------------------

void VirtualPlayer::StretchTowardsGoals(float seconds) {
    stretch_.y += seconds; // stands up again as soon as the goals allow it
    glm::vec3 missing(0);
    bool hasHandGoal = false, hasFootGoal = false;
    for (const Side side : sides) {
        if (IsReaching(side)) {
            hasHandGoal = true;
            // Where the shoulder will be once the hips have arrived.
            const glm::vec3 shoulder = HipsGoal() + skeleton_.Shoulder(side) - skeleton_.Joint(Bone::Pelvis);
            const glm::vec3 way = arms_[int(side)].goal - shoulder;
            const float reach = 0.96f * skeleton_.ArmLength();
            if (glm::length(way) > reach)
                missing += way * (1 - reach / glm::length(way));
        }
        if (legs_[int(side)].task == Leg::Task::Reach) {
            hasFootGoal = true;
            const glm::vec3 way = legs_[int(side)].goal - HipJoint(side, HipsGoal());
            const float reach = 0.96f * skeleton_.LegLength();
            const float across = std::sqrt(std::max(0.0f, reach * reach - way.y * way.y - way.z * way.z));
            // What is higher than the knee is kicked with a straight leg, from a step away.
            const float nearest = across * glm::smoothstep(0.15f, 0.55f, legs_[int(side)].goal.y);
            missing.x += way.x - Outwards(side) * std::clamp(Outwards(side) * way.x, nearest, across);
        }
    }
    stretch_ += missing;
    if (!hasHandGoal)
        stretch_ = {hasFootGoal ? stretch_.x : 0, 0, 0};
    stretch_.y = std::clamp(stretch_.y, -deepestSquat - deepestStoop, highestTiptoe);
}

float VirtualPlayer::StandingHeight() const { return 0.993f * body_->Joint(Bone::Pelvis).y; }

// From 0 to 1: how far the back bends for what is too low for a squat.
float VirtualPlayer::Stoop() const { return std::max(0.0f, -stretch_.y - deepestSquat) / deepestStoop; }

// Without the jump, which is too quick to be eased.
glm::vec3 VirtualPlayer::HipsGoal() const {
    const float x = homeX_ + stretch_.x + 0.07f * lean_;
    if (legs_[0].task == Leg::Task::Pose && legs_[1].task == Leg::Task::Pose) {
        const float longerLeg = -std::min(PosedLeg(Side::Left).y, PosedLeg(Side::Right).y);
        return {x, StandingHeight() - skeleton_.LegLength() + longerLeg, 0};
    }
    const float squat = squat_ * deepestSquat * look_.shape.height / woman.height;
    const float depth = std::min(squat - stretch_.y, std::max(squat, deepestSquat));
    return {x, StandingHeight() - depth - 0.14f * Stoop(), -0.35f * std::max(0.0f, depth)};
}

// The trunk follows the hands, and leans away from a lifted foot.
glm::vec3 VirtualPlayer::SpineGoal() const {
    float aside = 0, counterweight = 0;
    for (const Side side : sides) {
        if (arms_[int(side)].task == Arm::Task::Reach)
            aside += std::clamp(arms_[int(side)].goal.x - hips_.value.x, -0.8f, 0.8f);
        if (legs_[int(side)].task != Leg::Task::Pose)
            counterweight -= 0.4f * legs_[int(side)].lift.value.x;
    }
    const float bow = 0.04f - 4 * hips_.value.z + 0.35f * Stoop();
    const float tilt = (0.15f + 1.2f * Stoop()) * aside + fullLean * lean_ + counterweight;
    return {bow, std::clamp(tilt, -0.8f, 0.8f), 0.2f * aside};
}

void VirtualPlayer::MoveTrunk(float seconds, Stance& stance) {
    const float stiffness = trunkStiffness * quickness_;
    const glm::vec3 goal = HipsGoal();
    const float way = std::clamp(goal.x - hips_.value.x, -farthestAhead, farthestAhead);
    hips_.Step({hips_.value.x + way, goal.y, goal.z}, seconds, stiffness);
    spine_.Step(SpineGoal(), seconds, stiffness);
    headTilt_.Step(headTiltGoal_, seconds, limbStiffness);

    // Nobody stands quite still.
    const glm::vec3 sway(0.006f * std::sin(1.1f * time_), 0.002f * std::sin(1.7f * time_), 0);
    const float jump = jumps_.Height();
    stance.hips = hips_.value + sway + glm::vec3(0, jump, 0);
    stance.bow = spine_.value.x - std::min(0.0f, jump);
    stance.tilt = spine_.value.y;
    stance.turn = spine_.value.z;
    stance.headTilt = headTilt_.value;
}

// A plank that rests on toes and hands. The head stays where the player stood; the feet go back and towards
// the middle of the room, so that the camera sees all of the body.
Stance VirtualPlayer::PushUpStance() const {
    constexpr float heading = 0.9f, toesHeight = 0.14f, wristHeight = 0.05f;
    Stance stance;
    stance.heading = homeX_ < 0 ? -heading : heading;
    const glm::vec3 ahead(std::sin(stance.heading), 0, std::cos(stance.heading));
    const glm::vec3 left(ahead.z, 0, -ahead.x), up(0, 1, 0);

    const float ankleHeight = body_->Joint(Bone::LeftFoot).y;
    const float toShoulders = body_->Joint(Bone::LeftUpperArm).y - ankleHeight;
    const float shoulderHeight =
        wristHeight + glm::mix(0.9f, 0.5f, pushUpDepth_.value) * skeleton_.ArmLength();
    const float slope = std::asin((shoulderHeight - toesHeight) / toShoulders);
    const glm::vec3 along = std::cos(slope) * ahead + std::sin(slope) * up;
    const glm::vec3 hands = glm::vec3(hips_.value.x, 0, 0.1f) - 0.2f * ahead;
    const glm::vec3 feet = hands + shoulderHeight * up - toShoulders * along;

    stance.palmsDown = 1;
    stance.pitch = pi / 2 - slope;
    stance.hips = feet + (body_->Joint(Bone::Pelvis).y - ankleHeight) * along;
    for (const Side side : sides) {
        stance.wrists[int(side)] = hands + 0.3f * Outwards(side) * left + wristHeight * up;
        stance.ankles[int(side)] = feet + 0.14f * Outwards(side) * left;
    }
    return stance;
}

void VirtualPlayer::Step(float seconds) {
    time_ += seconds;
    jumps_.Step(seconds);
    exercises_.Step(seconds);
    nearer_.Step(nearerGoal_, seconds, slowStiffness);
    view_.distance = CameraView().distance - nearer_.value;
    lying_.Step(pushUpGoal_ ? 1 : 0, seconds, trunkStiffness * quickness_);
    pushUpDepth_.Step(pushUpGoal_.value_or(0), seconds, trunkStiffness * quickness_);
    MoveBall(seconds);
    StretchTowardsGoals(seconds);

    Stance stance;
    MoveTrunk(seconds, stance);
    MoveArms(seconds, stance);
    MoveLegs(seconds, stance);
    Stance exercising = stance;
    exercises_.AddTo(exercising);
    const float size = look_.shape.height / woman.height; // the taller a player, the wider the movements
    stance = Mix(stance, exercising, size);
    skeleton_.Follow(Mix(stance, PushUpStance(), lying_.value));
}

Side VirtualPlayer::SideOf(glm::vec2 point) const {
    return point.x > PointOf(Bone::Chest).x ? Side::Left : Side::Right;
}

std::array<glm::vec2, 17> VirtualPlayer::KeyPoints() const {
    std::array<glm::vec2, 17> points;
    std::size_t count = 0;
    for (const glm::vec3 point : body_->face)
        points[count++] = view_.PicturePoint(skeleton_.Carry(Bone::Head, point));
    for (const auto& [left, right] :
        {std::pair {Bone::LeftUpperArm, Bone::RightUpperArm}, {Bone::LeftForearm, Bone::RightForearm},
            {Bone::LeftHand, Bone::RightHand}, {Bone::LeftThigh, Bone::RightThigh},
            {Bone::LeftShin, Bone::RightShin}, {Bone::LeftFoot, Bone::RightFoot}}) {
        points[count++] = view_.PicturePoint(skeleton_.Joint(left));
        points[count++] = view_.PicturePoint(skeleton_.Joint(right));
    }
    return points;
}

} // namespace virtualplayer
