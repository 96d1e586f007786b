#pragma once

#include "engine/camera/virtualplayer/Body.h"
#include "engine/camera/virtualplayer/CameraView.h"
#include "engine/camera/virtualplayer/Eased.h"
#include "engine/camera/virtualplayer/Exercises.h"
#include "engine/camera/virtualplayer/FigurePainter.h"
#include "engine/camera/virtualplayer/Jumps.h"
#include "engine/camera/virtualplayer/LimbAngles.h"
#include "engine/camera/virtualplayer/Look.h"
#include "engine/camera/virtualplayer/Skeleton.h"
#include "engine/render/Image.h"

#include <glm/glm.hpp>

#include <array>
#include <memory>

namespace virtualplayer {

// A person before the camera who does as told, frame by frame. A command holds until it is taken back, except
// for Jump, Kick and Punch, and may be given again in every frame. Points are fractions of the camera's own
// picture, which is not mirrored, from its top left; lengths are metres.
class VirtualPlayer {
public:
    static constexpr float fullJump = 0.294f, lowJump = 0.12f;

    // Stands `x` metres to the right of the picture's middle.
    explicit VirtualPlayer(const Look& look, float x = 0);

    // Takes back every command, but stays in its place and goes on dribbling.
    void Relax();
    void SetQuickness(float factor); // of hands and feet; 1 reaches a near point in 0.3 s, and walks

    // Brings the wrist to a point. The player bends, stretches and steps aside as far as needed, and goes
    // back afterwards.
    void Reach(Side hand, glm::vec2 point);
    void TouchFloor(Side hand);
    void RaiseGuard();     // both fists, as a boxer does
    void FoldHands();      // before the middle of the body, out of the way of what lies beside it
    void Punch(Side hand); // at the camera and back
    void Lower(Side hand);

    // Walks near enough, then lifts the ankle to the point. The other foot is put down.
    void ReachWithFoot(Side foot, glm::vec2 point);
    void LiftKnee(Side leg);
    void Kick(Side foot); // aside and back
    void PutDown(Side foot);

    void StepTo(float x);
    void ComeNearer(float metres); // than the usual 3.1 m; below zero steps back
    void Squat(float depth);       // 0 stands, 1 is as deep as the player gets
    void Lean(Side towards, float amount = 1);
    void DuckAside(Side towards); // squats and leans
    void TiltHead(Side towards, float amount = 1);
    void PushUp(float depth = 0); // goes down on the hands: 0 with straight arms, 1 with the chest low
    void GetUp();
    void TakePose(const LimbAngles& pose);

    void Jump(float height = fullJump);
    void KeepHopping(float perMinute);           // low hops, up to 150 a minute; 0 stops
    void Do(Exercise exercise, float vigor = 1); // 0 stops

    // Bounces a ball beside the body, until told to stop. The other hand is free.
    void Dribble(Side hand);
    void ReachWithBall(glm::vec2 point); // catches it and holds it there, until the next Dribble
    void StopDribbling();

    void Step(float seconds);
    Figure figure() const { return {body_, skeleton_, look_, ball_, nearer_.value}; }

    bool isJumping() const { return jumps_.isJumping(); }
    std::optional<Side> ballHand() const;
    const CameraView& view() const { return view_; } // as the camera sees this player

    // Where things are in the picture.
    glm::vec2 PointOf(Bone bone) const { return view_.PicturePoint(skeleton_.Joint(bone)); }
    glm::vec2 Nose() const { return KeyPoints().front(); }
    Side SideOf(glm::vec2 point) const;
    // The 17 points that pose networks look for: nose, eyes, ears, shoulders, elbows, wrists, hips, knees,
    // ankles; the left one of each pair first.
    std::array<glm::vec2, 17> KeyPoints() const;

private:
    struct Arm {
        enum class Task { Hang, Reach, Pose, Guard, Fold };

        Task task = Task::Hang;
        glm::vec3 goal {}; // of Reach
        LimbAngles::Limb angles;
        float punchSecondsLeft = -1; // below zero: so long ago
        Eased<glm::vec3> wrist;      // from the hips
        Eased<glm::vec3> elbowDirection;
    };
    struct Leg {
        enum class Task { Stand, Reach, Pose, LiftKnee };

        Task task = Task::Stand;
        glm::vec3 goal {}; // of Reach
        LimbAngles::Limb angles;
        float kickSecondsLeft = -1;
        Eased<glm::vec3> lift; // of the ankle, from where it would stand
        Eased<glm::vec3> kneeDirection;

        float x = 0; // where the foot stands, or stepped off
        float next = 0;
        float progress = 1; // of a step, 1 when the foot stands
    };

    bool IsReaching(Side hand) const;
    glm::vec3 WristGoal(Side side) const;
    glm::vec3 BeforeBody(glm::vec3 wrist) const;
    void MoveArms(float seconds, Stance& stance);

    glm::vec3 HipJoint(Side side, glm::vec3 hips) const;
    glm::vec3 PosedLeg(Side side) const;                 // from the hip joint to the ankle
    std::optional<glm::vec3> AnkleGoal(Side side) const; // none if the foot is to stand
    void TakeSteps(float seconds);
    void MoveLegs(float seconds, Stance& stance);

    void StretchTowardsGoals(float seconds);
    float StandingHeight() const; // of the hips
    float Stoop() const;
    glm::vec3 HipsGoal() const;
    glm::vec3 SpineGoal() const;
    void MoveTrunk(float seconds, Stance& stance);

    Stance PushUpStance() const;
    void MoveBall(float seconds);

    Look look_;
    std::shared_ptr<const Body> body_;
    Skeleton skeleton_;
    CameraView view_;

    float homeX_;
    float quickness_ = 1;
    float squat_ = 0;
    float lean_ = 0; // towards +x
    float headTiltGoal_ = 0;
    float nearerGoal_ = 0;
    std::optional<float> pushUpGoal_;

    float time_ = 0;
    glm::vec3 stretch_ {}; // how far the hips leave their place so that hands and feet arrive
    Eased<glm::vec3> hips_;
    Eased<glm::vec3> spine_; // bow, tilt, turn
    Eased<float> headTilt_;
    Eased<float> nearer_;
    Eased<float> lying_; // 0 upright, 1 on the hands
    Eased<float> pushUpDepth_;
    std::array<Arm, 2> arms_;
    std::array<Leg, 2> legs_;
    Jumps jumps_;
    Exercises exercises_;

    std::optional<Ball> ball_;
    Side dribblingHand_ = Side::Right;
    bool holdsBall_ = false;
    float bounceTime_ = 0;  // since the hand pushed the ball
    Eased<float> ballSide_; // from -1 to 1
    Eased<float> ballGrip_; // 0 bounces, 1 is in the hand
};

} // namespace virtualplayer
