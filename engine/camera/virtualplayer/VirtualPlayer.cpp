#include "engine/camera/virtualplayer/VirtualPlayer.h"

#include <algorithm>
#include <cmath>

namespace virtualplayer {

namespace {
constexpr float pi = 3.14159265f;

constexpr float deepestSquat = 0.38f;
constexpr float highestTiptoe = 0.07f;
constexpr float wristDepth = 0.2f;   // hands reach for points in a plane a little before the body
constexpr float stanceWidth = 0.13f; // from the middle to each foot
constexpr float stepLength = 0.1f;   // how far the hips may leave a foot before it follows
constexpr float stepSeconds = 0.2f;
constexpr float farthestAhead = 0.35f; // keeps the player at a walk

constexpr float takeOffSpeed = 2.4f;
constexpr float gravity = 9.81f;
constexpr float flightSeconds = 2 * takeOffSpeed / gravity;
constexpr float crouchSeconds = 0.26f;
constexpr float crouchDepth =
    takeOffSpeed * crouchSeconds / pi; // leaves the crouch with the speed of the take-off

constexpr float dribblingHeight = 0.9f; // of the ball's middle
constexpr float bounceSeconds = 0.64f;

float Outwards(Side side) { return side == Side::Left ? 1.0f : -1.0f; }
} // namespace

void VirtualPlayer::Eased::Step(glm::vec3 goal, float seconds, float stiffness) {
    // Critically damped, solved exactly, so that long frames stay stable.
    const glm::vec3 away = value - goal;
    const glm::vec3 pull = speed + stiffness * away;
    const float decay = std::exp(-stiffness * seconds);
    value = goal + (away + pull * seconds) * decay;
    speed = (speed - stiffness * pull * seconds) * decay;
}

VirtualPlayer::VirtualPlayer(const Look& look, float x)
    : look_(look), body_(std::make_shared<Body>(look.shape)), skeleton_(body_), homeX_(x) {
    hips_.value = HipsGoal();
    for (const Side side : {Side::Left, Side::Right})
        legs_[int(side)].x = x + Outwards(side) * stanceWidth;
    for (int i = 0; i < 30; ++i)
        Step(0.1f); // lets the arms come down
}

void VirtualPlayer::Reach(Side hand, glm::vec2 point) {
    arms_[int(hand)].reaching = true;
    arms_[int(hand)].goal = view_.WorldPoint(point, wristDepth);
}

void VirtualPlayer::Lower(Side hand) { arms_[int(hand)].reaching = false; }

void VirtualPlayer::StepTo(float x) { homeX_ = x; }

void VirtualPlayer::Squat(float depth) { squat_ = std::clamp(depth, 0.0f, 1.0f); }

void VirtualPlayer::Jump() {
    if (jumpTime_ > 2 * crouchSeconds + flightSeconds)
        jumpTime_ = 0;
}

void VirtualPlayer::Dribble(Side hand) {
    ball_.emplace();
    dribblingHand_ = hand;
    bounceTime_ = 0;
    MoveBall(0);
}

void VirtualPlayer::StopDribbling() {
    if (ball_)
        Lower(dribblingHand_);
    ball_.reset();
}

// The ball falls, a little faster for the push, and comes up again; the hand stays with it on its highest
// stretch.
void VirtualPlayer::MoveBall(float seconds) {
    if (!ball_)
        return;
    bounceTime_ = std::fmod(bounceTime_ + seconds, bounceSeconds);
    const float awayFromHand = 1 - std::abs(2 * bounceTime_ / bounceSeconds - 1); // 1 on the floor
    const float height = glm::mix(dribblingHeight, Ball::radius, awayFromHand * awayFromHand);
    const float outwards = Outwards(dribblingHand_);
    ball_->center = {homeX_ + outwards * 0.45f, height, 0.3f};
    ball_->turn = glm::mat3_cast(glm::angleAxis(2 * time_, glm::vec3(1, 0, 0)));

    Arm& arm = arms_[int(dribblingHand_)];
    arm.reaching = true;
    const float handHeight = std::max(height, dribblingHeight - 0.12f) + Ball::radius + 0.05f;
    arm.goal = {ball_->center.x - outwards * 0.02f, handHeight, ball_->center.z - 0.08f};
}

// Below zero while the knees bend before and after the flight.
float VirtualPlayer::JumpHeight() const {
    const float flight = jumpTime_ - crouchSeconds, landing = flight - flightSeconds;
    if (flight < 0)
        return -crouchDepth * std::sin(pi * jumpTime_ / crouchSeconds);
    if (landing < 0)
        return takeOffSpeed * flight - 0.5f * gravity * flight * flight;
    return landing < crouchSeconds ? -crouchDepth * std::sin(pi * landing / crouchSeconds) : 0.0f;
}

// From the hips, so that the arms go where the player goes.
glm::vec3 VirtualPlayer::WristGoal(Side side) const {
    const Arm& arm = arms_[int(side)];
    if (arm.reaching)
        return arm.goal - hips_.value;
    // Hanging, but clear of the legs.
    const glm::vec3 down = glm::normalize(glm::vec3(Outwards(side) * (0.4f - 2 * hips_.value.z), -1, 0.15f));
    return skeleton_.Shoulder(side) + 0.97f * skeleton_.ArmLength() * down - skeleton_.Joint(Bone::Pelvis);
}

// Leads a hand around the body instead of through it.
glm::vec3 VirtualPlayer::BeforeBody(glm::vec3 wrist) const {
    const glm::vec3 chest = skeleton_.Joint(Bone::Chest);
    const float aside = (wrist.x - chest.x) / 0.25f;
    wrist.z = std::max(wrist.z, chest.z + 0.24f * std::sqrt(std::max(0.0f, 1 - aside * aside)));
    return wrist;
}

void VirtualPlayer::StretchTowardsGoals(float seconds) {
    stretch_.y += seconds; // stands up again as soon as the goals allow it
    glm::vec3 missing(0);
    for (const Side side : {Side::Left, Side::Right}) {
        // Where the shoulder will be once the hips have arrived.
        const glm::vec3 shoulder = HipsGoal() + skeleton_.Shoulder(side) - skeleton_.Joint(Bone::Pelvis);
        const glm::vec3 way = arms_[int(side)].goal - shoulder;
        const float reach = 0.96f * skeleton_.ArmLength();
        if (arms_[int(side)].reaching && glm::length(way) > reach)
            missing += way * (1 - reach / glm::length(way));
    }
    if (!arms_[0].reaching && !arms_[1].reaching)
        stretch_ = {};
    stretch_ += missing;
    stretch_.y = std::clamp(stretch_.y, -deepestSquat, highestTiptoe);
}

void VirtualPlayer::MoveFeet(float seconds) {
    std::array<float, 2> lag;
    for (const Side side : {Side::Left, Side::Right})
        lag[int(side)] = hips_.value.x + Outwards(side) * stanceWidth - legs_[int(side)].x;
    // The foot on the side of the way goes first, so that the legs do not cross.
    const Side first = hips_.speed.x > 0 ? Side::Left : Side::Right;
    const Side next = std::abs(lag[int(first)]) > stepLength ? first : Side(1 - int(first));
    if (legs_[0].progress >= 1 && legs_[1].progress >= 1 && std::abs(lag[int(next)]) > stepLength) {
        legs_[int(next)].next = legs_[int(next)].x + lag[int(next)] + stepSeconds * hips_.speed.x;
        legs_[int(next)].progress = 0;
    }
    for (Leg& leg : legs_) {
        if (leg.progress >= 1)
            continue;
        leg.progress += seconds / stepSeconds;
        if (leg.progress >= 1)
            leg.x = leg.next;
    }
}

float VirtualPlayer::StandingHeight() const { return 0.993f * body_->Joint(Bone::Pelvis).y; }

// Without the jump, which is too quick to be eased.
glm::vec3 VirtualPlayer::HipsGoal() const {
    const float depth = std::min(squat_ * deepestSquat - stretch_.y, deepestSquat);
    return {homeX_ + stretch_.x, StandingHeight() - depth, -0.35f * std::max(0.0f, depth)};
}

void VirtualPlayer::Step(float seconds) {
    time_ += seconds;
    jumpTime_ += seconds;
    MoveBall(seconds);
    StretchTowardsGoals(seconds);

    const glm::vec3 goal = HipsGoal();
    const float way = goal.x - hips_.value.x;
    hips_.Step({hips_.value.x + std::clamp(way, -farthestAhead, farthestAhead), goal.y, goal.z}, seconds, 7);
    // Nobody stands quite still.
    const glm::vec3 sway(0.006f * std::sin(1.1f * time_), 0.002f * std::sin(1.7f * time_), 0);

    float aside = 0;
    for (const Arm& arm : arms_) {
        if (arm.reaching)
            aside += std::clamp(arm.goal.x - hips_.value.x, -0.8f, 0.8f);
    }
    spine_.Step({0.04f - 4 * hips_.value.z, 0.15f * aside, 0.2f * aside}, seconds, 7);
    MoveFeet(seconds);

    const float jump = JumpHeight();
    Stance stance;
    stance.hips = hips_.value + sway + glm::vec3(0, jump, 0);
    stance.bow = spine_.value.x - std::min(0.0f, jump);
    stance.tilt = spine_.value.y;
    stance.turn = spine_.value.z;
    const float heels = std::max(0.0f, jump) + std::max(0.0f, hips_.value.y - StandingHeight());
    stance.toesDown = std::min(0.6f, 5 * heels);
    for (const Side side : {Side::Left, Side::Right}) {
        Eased& wrist = arms_[int(side)].wrist;
        wrist.Step(WristGoal(side), seconds, 11);
        stance.wrists[int(side)] = BeforeBody(stance.hips + wrist.value);

        const Leg& leg = legs_[int(side)];
        const glm::vec3 resting = body_->Joint(side == Side::Left ? Bone::LeftFoot : Bone::RightFoot);
        const float progress = leg.progress < 1 ? leg.progress : 0;
        stance.ankles[int(side)] = {glm::mix(leg.x, leg.next, progress),
            resting.y + 0.07f * std::sin(pi * progress) + heels, resting.z};
    }
    skeleton_.Follow(stance);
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
