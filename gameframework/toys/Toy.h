#pragma once

#include "engine/motion/AnimationClip.h"
#include "engine/render/Renderer.h"
#include "gameframework/toys/ToyModel.h"
#include "gameframework/toys/ToyPose.h"

#include <optional>

// Draws a ToyModel with its feet at the object's origin, looking along the object's forward direction: turn
// it by 180 degrees about y to face the usual camera. Its joints are scene objects below it, on which
// colliders and trails can hang; an inactive joint hides its lumps.
//
//     Toy& bunny = AddToy(scene, {.model = "bunny", .scale = 0.3f});
//     bunny.SetPose(ToyPoses::Wave());
//     Animate(PoseOf(bunny), ToyPoses::Hop(), {.seconds = 0.15f});
//
// Toys of one order are sorted as wholes, the farthest first. Give floors and walls a lower one.
class Toy : public Renderer {
public:
    // All may change at any time. Lengths are in the toy's own units.
    std::map<std::string, Color> paints; // in place of the model's, by name
    bool isLocked = false;               // unpainted
    Color glow = transparent;            // mixed into every paint by its opacity: the flash of a hit
    float edge = 0.02f;                  // of ink
    float shadowRadius = 0.3f;           // 0: none
    std::optional<float> groundHeight;   // the y in the world where its shadow stays; else at its origin

    void SetModel(const std::string& name); // also later: it keeps its pose, but not what hung on its joints
    SceneObject& joint(std::string_view name) const;

    const ToyPose& pose() const { return pose_; }
    void SetPose(const ToyPose& pose);

    void Draw(Drawing& drawing) override;
    void DrawAt(Drawing& drawing, const glm::mat4& toWorld) const; // wherever its object is

private:
    std::vector<std::optional<glm::mat4>> JointMatrices(const glm::mat4& toWorld) const;
    Color ColorOf(const std::string& paint) const;
    void DrawShadow(Drawing& drawing, const glm::mat4& toWorld) const;

    const ToyModel* model_ = nullptr;
    std::vector<Ref<SceneObject>> joints_;
    ToyPose pose_;
};

struct ToyOptions {
    std::string model;
    glm::vec3 position {0}; // in its parent
    float scale = 1;
    float turn = 180; // degrees about y
    ToyPose pose;
    int order = 0;
};
Toy& AddToy(SceneObject& parent, const ToyOptions& options);

Property<ToyPose> PoseOf(Toy& toy);

// A move for an Animator on the toy's object or above it: two or three key poses.
//
//     {.name = "Walk", .seconds = 0.6f, .isLooping = true,
//         .tracks = {PoseTrack({{0, step}, {0.3f, step.Mirrored()}, {0.6f, step}})}}
AnimationTrack PoseTrack(std::vector<TrackKey<ToyPose>> keys);
