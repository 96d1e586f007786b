#pragma once

#include "engine/camera/virtualplayer/Body.h"
#include "engine/camera/virtualplayer/CameraView.h"
#include "engine/camera/virtualplayer/FigurePainter.h"
#include "engine/camera/virtualplayer/Look.h"
#include "engine/camera/virtualplayer/Skeleton.h"
#include "engine/render/Image.h"

#include <glm/glm.hpp>

#include <array>
#include <memory>

namespace virtualplayer {

// A person before the camera who does as told, frame by frame.
class VirtualPlayer {
public:
    // Stands `x` metres to the right of the picture's middle.
    explicit VirtualPlayer(const Look& look, float x = 0);

    // Brings the wrist to a point of the picture. The player bends, stretches and steps aside as far as
    // needed.
    void Reach(Side hand, glm::vec2 point);
    void Lower(Side hand);
    void StepTo(float x);
    void Squat(float depth); // 0 stands, 1 is as deep as the player gets
    void Jump();
    // Bounces a ball beside the body, until told to stop.
    void Dribble(Side hand);
    void StopDribbling();

    void Step(float seconds);
    Figure figure() const { return {body_, skeleton_, look_, ball_}; }

    // Where the 17 points that pose networks look for are in the picture: nose, eyes, ears, shoulders,
    // elbows, wrists, hips, knees, ankles; the left one of each pair first.
    std::array<glm::vec2, 17> KeyPoints() const;

private:
    // A value that follows a goal without jerks.
    struct Eased {
        void Step(glm::vec3 goal, float seconds, float stiffness);
        glm::vec3 value {};
        glm::vec3 speed {};
    };
    struct Arm {
        bool reaching = false;
        glm::vec3 goal {};
        Eased wrist;
    };
    struct Leg {
        float x = 0; // where the foot stands, or stepped off
        float next = 0;
        float progress = 1; // of a step, 1 when the foot stands
    };

    glm::vec3 WristGoal(Side side) const;
    glm::vec3 BeforeBody(glm::vec3 wrist) const;
    void StretchTowardsGoals(float seconds);
    float StandingHeight() const; // of the hips
    glm::vec3 HipsGoal() const;
    void MoveBall(float seconds);
    void MoveFeet(float seconds);
    float JumpHeight() const;

    Look look_;
    std::shared_ptr<const Body> body_;
    Skeleton skeleton_;
    CameraView view_;

    float homeX_;
    float squat_ = 0;
    glm::vec3 stretch_ {}; // how far the hips leave their place so that the hands arrive
    float jumpTime_ = 1000;
    float time_ = 0;
    Eased hips_;
    Eased spine_; // bow, tilt, turn
    std::array<Arm, 2> arms_;
    std::array<Leg, 2> legs_;
    std::optional<Ball> ball_;
    Side dribblingHand_ = Side::Right;
    float bounceTime_ = 0; // since the hand pushed the ball
};

} // namespace virtualplayer
