#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/scene/Template.h"
#include "gameframework/toys/ToyPose.h"
#include "games/drills/melee/detection/AttackDetector.h"

class Canvas;
class CvDetectionManager;
class PoseFollower;
class UIRectangle;
struct AnimatorState;

// What both playgrounds stand on: a sports hall at night, the camera's picture in a corner, and a player who
// is watched. They have no score, no end and no session.
namespace Game::SlayAttack {

class SlayingAttackDetector;

struct Hall {
    Ref<Canvas> screen;
    Ref<CvDetectionManager> detection;
    Ref<UIRectangle> videoFrame; // not seen: it gives the body its measure
    Ref<PoseFollower> body;
};

// From behind to the front
constexpr int hallOrder = -5, toyOrder = 0, effectOrder = 5;

Hall AddHall(SceneObject& scene, const std::string& hintKey); // that text is shown at first

// Detectors see a mirror image, so the player's left wrist is their right one.
enum class OwnHand { Left, Right };
int WristNodeOf(OwnHand hand);

// A quick stroke of that hand. The direction is the picture's, with y downwards.
SlayingAttackDetector& AddStrokeDetector(
    SceneObject& scene, const Hall& hall, OwnHand hand, glm::vec2 direction, AttackActionType type);

// A star where a blow lands, with that sound.
Template<SceneObject> ImpactTemplate(const std::string& sound);

// A move that goes through these poses, and then back to the state "Idle".
AnimatorState ToyMove(
    const std::string& name, std::vector<TrackKey<ToyPose>> poses, std::vector<AnimationEvent> events = {});

} // namespace Game::SlayAttack
