#pragma once

#include "engine/camera/virtualplayer/VirtualPlayer.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/demo/DemoSkill.h"

#include <map>
#include <optional>

class UIRectangle;

// Plays a game by itself, for its demo scene, its tests and its benchmarks. It looks at the game's objects
// and moves a drawn player; all the rest is as with people, from the camera through the network to the hit.
// While one exists, the drawn players are the camera. They are as many as the game's detection expects; give
// each a demo player.
//
//     class MoleDemoPlayer : public DemoPlayerBase {
//         void Play() override {
//             body().Relax();
//             if (const Ref<Mole> mole = NextMole(); mole && HasNoticed(*mole))
//                 Reach(mole->transform().position());
//         }
//     };
//
// Sides are the player's own, which are the screen's as well. Since detectors see a mirror image, the left
// hand arrives as the pose's RightWrist.
class DemoPlayerBase : public Component {
public:
    using Side = virtualplayer::Side;
    using Exercise = virtualplayer::Exercise;
    using LimbAngles = virtualplayer::LimbAngles;

    int playerIndex = 0;               // from the left
    std::optional<DemoSkill> ownSkill; // instead of the shared one

    // Where the camera's picture lies in the world. Without one it lies where it usually does: 3.56 wide and
    // 2 high, with the middle of its lower edge at (0, 0).
    Ref<UIRectangle> videoFrame;

    const DemoSkill& skill() const { return ownSkill ? *ownSkill : DemoSkill::Shared(); }

    // For the moves that name no point: Relax, Jump, KeepHopping, Squat, Lean, TiltHead, Punch, Kick, PushUp,
    // TakePose, Do, Dribble, ComeNearer ...
    virtualplayer::VirtualPlayer& body() const;

    // These hold until the body is told to Lower, PutDown or Relax. The player bends and walks as needed.
    Side Reach(glm::vec2 position); // with the better hand, which it returns; the other one is left as it is
    void Reach(Side hand, glm::vec2 position);
    void ReachWithBothHands(glm::vec2 position, glm::vec2 otherPosition);
    Side ReachWithFoot(glm::vec2 position);
    void ReachWithFoot(Side foot, glm::vec2 position);
    void ReachWithBall(glm::vec2 position);
    void WalkTo(float x); // and stays there

    // Where the body truly is, in the world.
    glm::vec2 Hand(Side side) const; // its wrist
    glm::vec2 Shoulder(Side side) const;
    glm::vec2 Foot(Side side) const; // its ankle
    glm::vec2 Head() const;          // its nose
    glm::vec2 Hips() const;
    float HomeX() const; // where the player stood at first

    // The skill's aim and quickness apply by themselves. The rest is for the game's player to ask:
    bool HasReactedTo(double secondsAgo) const { return secondsAgo >= skill().secondsToReact; }
    bool HasNoticed(const Component& thing); // if asked in every frame: true after the time to react
    float RollTimingError() const;           // once for each thing to be timed
    bool RollBlunder() const;

protected:
    // In every frame. GetReady is for what a set-up asks, and is called even for a player who stands still.
    virtual void GetReady() {}
    virtual void Play() = 0;

    void OnCreated() final;
    void OnFrame() final;

private:
    glm::vec2 ToPicture(glm::vec2 position) const;
    glm::vec2 ToWorld(glm::vec2 picturePoint) const;
    glm::vec2 AimAt(glm::vec2 position) const;
    glm::vec2 PositionOf(virtualplayer::Bone bone) const;

    std::shared_ptr<void> demo_;
    bool isInPlace_ = false;
    std::map<const Component*, double> seenSince_, seenBefore_; // in this frame and the last; real seconds
};
