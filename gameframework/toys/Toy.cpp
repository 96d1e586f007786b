/*
 * Turns a toy model into a tree of scene objects, one for each joint, and draws the model's lumps
 * where the joints have carried them. SetModel builds the tree and applies the kept pose again,
 * SetPose writes into the joints' transforms, and DrawAt reads them back. Drawing multiplies the
 * local transforms onto a given matrix instead of using the joints' world matrices, so a toy can
 * also be drawn away from its object.
 */
#include "gameframework/toys/Toy.h"

#include "engine/core/Rotation.h"
#include "engine/render/Drawing.h"
#include "engine/ui/Look.h"
#include "gameframework/toys/ToyPainter.h"

#include <glm/gtc/matrix_transform.hpp>

namespace {

constexpr Color unpainted = Color::Hex(0x6C6394);
constexpr float shadowOpacity = 0.22f;
constexpr float flattestShadow = 0.3f; // height to width, seen from the side
constexpr float largestReach = 2.6f;   // of any toy from its feet, with a raised sword

// Squash and stretch keeps the volume, and so the size of the balls.
float UniformScaleOf(const glm::mat4& matrix) {
    // The determinant is the factor by which volume grows, and its cube root that of a length:
    // scales of 0.5, 4 and 0.5 give 1. A mirroring matrix has a negative one, hence the absolute
    // value.
    return std::cbrt(std::abs(glm::determinant(glm::mat3(matrix))));
}

glm::mat4 LocalMatrixOf(const Transform& transform) {
    const glm::mat4 moved = glm::translate(glm::mat4(1), transform.localPosition());
    return glm::scale(moved * glm::mat4_cast(transform.localRotation()), transform.localScale());
}

} // namespace

void Toy::SetModel(const std::string& name) {
    model_ = &ToyModelNamed(name);
    if (!joints_.empty())
        joints_[ToyModel::wholeBody]->DestroyNow();
    joints_.clear();
    for (const ToyModel::Joint& joint : model_->joints) {
        SceneObject& added = (joints_.empty() ? object() : *joints_[joint.parent]).Add(joint.name);
        // The model gives joint positions in the space of the whole toy, but a transform is
        // relative to its parent, hence the difference.
        added.transform().SetLocalPosition(joint.position - model_->joints[joint.parent].position);
        joints_.push_back(added);
    }
    SetPose(pose_);
}

SceneObject& Toy::joint(std::string_view name) const { return *joints_[model_->IndexOfJoint(name)]; }

void Toy::SetPose(const ToyPose& pose) {
    pose_ = pose;
    // A pose set before there is a model is only kept; SetModel applies it later.
    if (!model_)
        return;
    for (const Ref<SceneObject>& joint : joints_) {
        const auto found = pose.degrees.find(joint->name);
        // A joint the pose does not name goes back to no rotation, so nothing is left over from
        // the pose before.
        const glm::vec3 degrees = found == pose.degrees.end() ? glm::vec3(0) : found->second;
        joint->transform().SetLocalRotation(RotationFromDegrees(degrees));
    }
    Transform& whole = joints_[ToyModel::wholeBody]->transform();
    // The stretch has to be above 0. At 4, for example, the width becomes 0.5.
    const float width = 1 / std::sqrt(pose.stretch);
    whole.SetLocalScale({width, pose.stretch, width});
    whole.SetLocalPosition({0, pose.lift, 0});
}

// None for a hidden joint.
std::vector<std::optional<glm::mat4>> Toy::JointMatrices(const glm::mat4& toWorld) const {
    std::vector<std::optional<glm::mat4>> matrices(joints_.size());
    // One pass is enough, because parents stand before their children in the list. A hidden joint
    // leaves its entry empty, and with it the entries of all joints below.
    for (std::size_t i = 0; i < joints_.size(); ++i) {
        const std::optional<glm::mat4> parent =
            i == ToyModel::wholeBody ? toWorld : matrices[model_->joints[i].parent];
        if (parent && joints_[i]->IsActive())
            matrices[i] = *parent * LocalMatrixOf(joints_[i]->transform());
    }
    return matrices;
}

Color Toy::ColorOf(const std::string& paint) const {
    // Ink is decided first, so neither the lock nor the glow changes it.
    if (paint == "ink")
        return Look::ink;
    if (isLocked)
        return unpainted;
    const auto own = paints.find(paint);
    // The toy's own paint wins over the model's; at() throws if neither has the name.
    return Mix(own != paints.end() ? own->second : model_->paints.at(paint), glow.WithAlpha(1), glow.alpha);
}

void Toy::Draw(Drawing& drawing) { DrawAt(drawing, transform().worldMatrix()); }

void Toy::DrawAt(Drawing& drawing, const glm::mat4& toWorld) const {
    const float scale = UniformScaleOf(toWorld);
    const glm::vec3 feet = toWorld[3];
    // With a scale of 0, the up direction would have no length to normalize below. The lift widens
    // the reach, as it moves the body away from the feet.
    if (!model_ || scale == 0 || !drawing.IsInView(feet, (largestReach + pose_.lift) * scale))
        return;
    DrawShadow(drawing, toWorld);

    ToyPainter painter(drawing, feet, glm::normalize(glm::vec3(toWorld[1])), scale);
    const std::vector<std::optional<glm::mat4>> matrices = JointMatrices(toWorld);
    // Copied on purpose: the balls are moved into the world below, while the model is shared by
    // all toys of its name.
    for (ToyModel::Lump lump : model_->lumps) {
        const std::optional<glm::mat4>& matrix = matrices[lump.joint];
        if (!matrix)
            continue;
        for (ToyModel::Ball* ball : {&lump.from, &lump.to}) {
            // Centers are given in the space of the whole toy, too, so the joint's resting
            // position is taken off before its matrix puts it back in the current pose.
            ball->center = *matrix * glm::vec4(ball->center - model_->joints[lump.joint].position, 1);
            ball->radius *= UniformScaleOf(*matrix);
        }
        painter.Add(lump, ColorOf(lump.paint));
    }
    painter.Paint(edge * scale);
}

// An oval that faces the viewer, so that it can be seen from the side, too.
void Toy::DrawShadow(Drawing& drawing, const glm::mat4& toWorld) const {
    const Viewer& viewer = drawing.viewer();
    glm::vec3 center = toWorld[3];
    center.y = groundHeight.value_or(center.y);
    // This is 1 when looking along the toy's up axis, which gives a circle, and 0 from the side,
    // where flattestShadow keeps the height at 0.3 of the width.
    const float fromAbove = std::abs(glm::dot(viewer.forward, glm::normalize(glm::vec3(toWorld[1]))));
    const float width = 2 * shadowRadius * UniformScaleOf(toWorld);
    drawing.DrawShape(viewer.Facing(center),
        Rect::FromCenter({0, 0}, {width, width * std::max(fromAbove, flattestShadow)}),
        {.kind = ShapeKind::Ellipse, .color = Look::ink.WithAlpha(shadowOpacity)});
}

Toy& AddToy(SceneObject& parent, const ToyOptions& options) {
    SceneObject& object = parent.Add(options.model);
    object.transform().SetLocalPosition(options.position);
    object.transform().SetLocalScale(glm::vec3(options.scale));
    object.transform().SetLocalRotation(RotationFromDegrees({0, options.turn, 0}));
    Toy& toy = object.Add<Toy>();
    toy.order = options.order;
    toy.SetModel(options.model);
    toy.SetPose(options.pose);
    return toy;
}

Property<ToyPose> PoseOf(Toy& toy) { return PropertyOf(toy, &Toy::pose, &Toy::SetPose); }

AnimationTrack PoseTrack(std::vector<TrackKey<ToyPose>> keys) {
    const auto findPose = [](SceneObject& object) {
        // Hidden toys are found as well. There has to be one, since the result is dereferenced.
        return PoseOf(*object.FindInChildren<Toy>(Search::InactiveToo));
    };
    return KeyTrack<ToyPose>(findPose, std::move(keys));
}
