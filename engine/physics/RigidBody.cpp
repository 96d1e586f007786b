#include "engine/physics/RigidBody.h"

#include "engine/core/Time.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Solver.h"
#include "engine/scene/SceneObject.h"

static constexpr float stepSeconds = Time::physicsStepSeconds;

void RigidBody::OnEnabled() {
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.position = ToSolver(transform().position());
    definition.angle = glm::radians(transform().angle());
    definition.linearVelocity = ToSolver(velocity_);
    definition.angularVelocity = glm::radians(angularVelocity_);
    Physics& physics = Physics::Current();
    body_ = physics.world_->CreateBody(&definition);
    version_ = transform().version();
    pose_ = transformPose();
    interpolation_ = {};
    applied_ = {};
    physics.bodies_.push_back(this);
    for (Collider* collider : physics.colliders_) // those that stood alone until now may be ours
        if (collider->isAttached_ && collider->object().IsWithin(object()))
            collider->Detach();
}

void RigidBody::OnDisabled() {
    PutBack();
    velocity_ = velocity();
    angularVelocity_ = angularVelocity();
    Physics::Current().Remove(*this);
}

glm::vec2 RigidBody::velocity() const {
    return body_ && !IsKinematic() ? FromSolver(body_->GetLinearVelocity()) : velocity_;
}

void RigidBody::SetVelocity(const glm::vec2& velocity) {
    velocity_ = velocity;
    if (body_)
        body_->SetLinearVelocity(ToSolver(velocity));
}

float RigidBody::angularVelocity() const {
    return body_ && !IsKinematic() ? glm::degrees(body_->GetAngularVelocity()) : angularVelocity_;
}

void RigidBody::SetAngularVelocity(float degrees) {
    angularVelocity_ = degrees;
    if (body_)
        body_->SetAngularVelocity(glm::radians(degrees));
}

void RigidBody::Stop() {
    SetVelocity({0, 0});
    SetAngularVelocity(0);
}

void RigidBody::AddForce(const glm::vec2& force) { AddImpulse(force * stepSeconds); }

void RigidBody::AddImpulse(const glm::vec2& impulse) {
    if (!IsKinematic())
        SetVelocity(velocity() + impulse / mass);
}

void RigidBody::AddImpulseAt(const glm::vec2& impulse, const glm::vec2& worldPoint) {
    AddImpulse(impulse);
    if (!body_)
        return;
    const glm::vec2 arm = worldPoint - FromSolver(body_->GetWorldCenter());
    AddAngularImpulse(arm.x * impulse.y - arm.y * impulse.x);
}

void RigidBody::AddAngularImpulse(float impulse) {
    if (body_ && !IsKinematic())
        body_->ApplyAngularImpulse(impulse, true);
}

void RigidBody::Update() {
    if (const Settings wanted {type, mass, canTurn}; wanted != applied_) {
        const bool wasKinematic = applied_.type != BodyType::Dynamic;
        applied_ = wanted;
        body_->SetType(type == BodyType::Static ? b2_staticBody : b2_dynamicBody);
        body_->SetFixedRotation(!canTurn);
        ApplyMass();
        if (wasKinematic && !IsKinematic()) // the solver has kept none for a body that didn't move
            body_->SetLinearVelocity(ToSolver(velocity_));
        if (wasKinematic != IsKinematic()) // others meet us now, or no longer
            for (b2Fixture* fixture = body_->GetFixtureList(); fixture; fixture = fixture->GetNext())
                fixture->Refilter();
    }
    if (!IsKinematic()) {
        body_->SetGravityScale(gravityScale);
        body_->SetLinearDamping(drag);
        body_->SetAngularDamping(angularDrag);
    }
    body_->SetBullet(isFast);
    FollowTransform();
}

glm::vec3 RigidBody::transformPose() const {
    return {glm::vec2(transform().position()), transform().angle()};
}

// Somebody may have put us elsewhere.
void RigidBody::FollowTransform() {
    constexpr float roundingError = 1e-5f;
    if (transform().version() == version_)
        return;
    version_ = transform().version();
    const glm::vec3 pose = transformPose();
    const glm::bvec3 changed = glm::greaterThan(glm::abs(pose - pose_), glm::vec3(roundingError));
    if (!glm::any(changed))
        return;
    pose_ = pose;
    interpolation_.ForgetMovement(changed);
    body_->SetTransform(ToSolver(pose), changed.z ? glm::radians(pose.z) : body_->GetAngle());
}

void RigidBody::ShowBetweenSteps(float stepsBack) {
    FollowTransform();
    interpolation_.Show(transform(), stepsBack);
}

// The solver takes the mass from the size of the colliders; we keep only how it is spread.
void RigidBody::ApplyMass() {
    if (type == BodyType::Kinematic) {
        MakeImmovable(*body_);
        return;
    }
    body_->ResetMassData();
    b2MassData data;
    body_->GetMassData(&data);
    if (data.mass > 0)
        data.I *= mass / data.mass;
    data.mass = mass;
    body_->SetMassData(&data);
}

void RigidBody::BeginStep() {
    startPosition_ = FromSolver(body_->GetPosition());
    startAngle_ = body_->GetAngle();
    if (!IsKinematic())
        velocity_ = FromSolver(body_->GetLinearVelocity());
    body_->SetLinearVelocity(
        ToSolver(destination_ ? (*destination_ - startPosition_) / stepSeconds : velocity_));
    if (IsKinematic())
        body_->SetAngularVelocity(glm::radians(angularVelocity_));
}

void RigidBody::EndStep() {
    const std::optional<glm::vec2> destination = std::exchange(destination_, std::nullopt);
    if (type == BodyType::Kinematic) {
        const glm::vec2 position = destination.value_or(startPosition_ + velocity_ * stepSeconds);
        body_->SetTransform(ToSolver(position), startAngle_ + glm::radians(angularVelocity_) * stepSeconds);
    } else if (destination) {
        body_->SetLinearVelocity(ToSolver(velocity_));
    }
    const glm::vec3 movement(
        FromSolver(body_->GetPosition()) - startPosition_, glm::degrees(body_->GetAngle() - startAngle_));
    interpolation_.AddStep(canTurn ? movement : glm::vec3(movement.x, movement.y, 0));
    if (movement != glm::vec3(0))
        MoveTransform();
}

void RigidBody::MoveTransform() {
    const glm::vec2 position = FromSolver(body_->GetPosition());
    transform().SetPosition(glm::vec3(position, transform().position().z));
    if (canTurn)
        transform().SetAngle(glm::degrees(body_->GetAngle()));
    version_ = transform().version();
    pose_ = transformPose();
}
