/*
 * Builds a drill in a test world and plays it by hand. A test calls Build and then Begin, or Play
 * for both, and afterwards moves time with Step or StepUntil. Touches are made by short-lived limb
 * objects with a collider, poses are raised as detection events, and results are read back from
 * the scene's score, level and targets.
 */
#pragma once

#include "engine/camera/Cameras.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/testing/TestWorld.h"
#include "foundation/settings/GameDataStore.h"
#include "gameframework/ingame/ARGameCore.h"
#include "gameframework/kit/body/CustomLabel.h"
#include "gameframework/kit/hud/LevelController.h"
#include "gameframework/kit/hud/ScoreController.h"
#include "gameframework/testing/TestBackend.h"
#include "games/drills/kit/Drill.h"
#include "games/drills/targets/HittableTarget.h"
#include "pose/CvDetectionManager.h"
#include "pose/body/PoseDetection.h"
#include "pose/testing/TestPoses.h"

#include <gmock/gmock.h>

// A drill as its scene builds it, without a camera. Poses and touches come from the test.
class TestDrill : public testing::Test {
protected:
    using GameState = ARGameCore::GameState;
    using Part = CustomLabel::Key;
    using Kind = HittableTarget::State;

    // Pixels to the inch, in a frame of 256 x 144
    static constexpr double near = 3, far = 1.5;

    TestDrill() {
        // An empty set of cameras, and no recorder or thumbnails, so that a test doesn't depend on
        // a device.
        world.services.Get<Cameras>().Replace({});
        GameDataStore::instance().enableSceneRecorder = false;
        GameDataStore::instance().enableThumbnailCapturer = false;
    }

    void Build(const Drill& drill) {
        // The core is kept from inside the callback, as Begin and Detect need it.
        ActiveScene().Add("Game", [&](SceneObject& game) { core = AddDrillGame(game, drill); });
    }

    void Begin() {
        // Steps of no length run a frame on each side of the change of state without using up game
        // time.
        world.Step(0);
        core->state.Set(GameState::Playing);
        world.Step(0);
    }

    void Play(const Drill& drill) {
        Build(drill);
        Begin();
    }

    // Between Build and Begin: returns the rule's settings, to be changed.
    template <class Rule> auto& EditConfig() {
        Rule& rule = *Find<Rule>();
        // The settings are copied and the rule is pointed at the copy, so whoever else holds the
        // original keeps it unchanged.
        const auto config = std::make_shared<std::remove_cvref_t<decltype(*rule.config)>>(*rule.config);
        rule.config = config;
        return *config;
    }

    // Inactive objects are searched too. score() and level() use the result unchecked, so the
    // drill must have those controllers.
    template <class T> static Ref<T> Find() { return ActiveScene().FindInChildren<T>(Search::InactiveToo); }
    static int score() { return Find<ScoreController>()->score; }
    static int level() { return Find<LevelController>()->level; }
    bool IsPlaying() const { return core->state.value() == GameState::Playing; }

    void Step(float seconds) {
        // Long times are cut into frames of at most 0.05 s: 0.12 becomes 0.05, 0.05 and 0.02. The
        // limit of 0.001 keeps a rounding remainder from causing an extra frame.
        for (; seconds > 0.001f; seconds -= 0.05f)
            world.Step(std::min(seconds, 0.05f));
    }

    // How many seconds that took; a test fails if it takes more than a minute.
    float StepUntil(const std::function<bool()>& condition) {
        float seconds = 0;
        // The condition is tested before each frame, so one that already holds returns 0.
        // Otherwise the result is a multiple of 0.05, give or take rounding.
        for (; !condition() && seconds < 60; seconds += 0.05f)
            world.Step(0.05f);
        EXPECT_TRUE(condition());
        return seconds;
    }

    void Detect(std::shared_ptr<Pose> pose) {
        PoseDetection detection;
        detection.frameSize = {256, 144};
        // One entry, so the pose belongs to the player with index 0.
        detection.playerPoseByPlayerIndex = {PlayerPose {.pose = std::move(pose)}};
        core->detectionManager->capturePoseDetection.Raise(detection);
    }

    // Somebody stands in the middle, with the hands out of sight.
    void Detect(double pixelsPerInch) {
        const std::shared_ptr<Pose> pose = StandingPose({128, 36}, pixelsPerInch);
        pose->pixelsPerInch = pixelsPerInch;
        // Undetected wrists keep the pose from touching targets with its hands.
        for (const int node : {Pose::kLeftWristNodeIndex, Pose::kRightWristNodeIndex})
            pose->nodes[std::size_t(node)].isDetected = false;
        Detect(pose);
    }

    static std::vector<Ref<HittableTarget>> Targets(std::optional<Kind> kind = {}) {
        std::vector<Ref<HittableTarget>> targets = ActiveScene().FindAllInChildren<HittableTarget>();
        // Disabled targets are left out whatever the kind; without a kind, all enabled ones are
        // returned.
        std::erase_if(targets,
            [&](const auto& target) { return !target->IsEnabled() || (kind && target->state() != kind); });
        return targets;
    }

    // The first match wins, and an empty reference means that the number isn't on the board.
    static Ref<HittableTarget> Number(int number) {
        for (const Ref<HittableTarget>& target : Targets())
            if (target->TargetId() == number)
                return target;
        return {};
    }

    float WaitForTargets() {
        return StepUntil([] { return !Targets().empty(); });
    }

    static SceneObject& AddLimb(const glm::vec3& place, Part part, const std::string& tag) {
        return ActiveScene().Add("Limb", [&](SceneObject& limb) {
            limb.tag = tag;
            limb.transform().SetPosition(place);
            limb.Add<CustomLabel>().AddLabel(part);
            // Without gravity the limb stays exactly where the test put it.
            limb.Add<RigidBody>().gravityScale = 0;
            CircleCollider& collider = limb.Add<CircleCollider>();
            // A trigger reports contact without pushing anything away, and the tiny radius keeps
            // it from reaching neighbouring targets.
            collider.isTrigger = true;
            collider.SetRadius(0.01f);
        });
    }

    // Takes 0.04 s, and returns what it was worth.
    int TouchAt(const glm::vec3& place, Part part = Part::LeftHand, const std::string& tag = "Player1") {
        // The worth is a difference in score, so anything else that scores during this step is
        // included.
        const int before = score();
        SceneObject& limb = AddLimb(place, part, tag);
        // Below the 0.05 s limit, so this is a single frame.
        Step(0.04f);
        // Removed at once, or the limb would go on touching whatever appears there next.
        limb.DestroyNow();
        return score() - before;
    }

    int Touch(const Ref<HittableTarget>& target, Part part = Part::LeftHand) {
        // The limb takes the target's own tag, so it touches as the player the target is meant
        // for. Use TouchAt to touch as somebody else.
        return TouchAt(target->transform().position(), part, target->object().tag);
    }

    // Members are destroyed in reverse order, so the world outlives the backend and the reference
    // to the core.
    TestWorld world;
    TestBackend backend;
    Ref<ARGameCore> core;
};
