#pragma once

#include "engine/physics/Collider.h"

#include <memory>
#include <optional>

class b2Body;
class b2World;
class ContactRules;
class Joint;
class RigidBody;
class Touches;

struct RayHit {
    Ref<Collider> collider;
    glm::vec2 point {0};
    glm::vec2 normal {0};
    float distance = 0;
};

enum class Triggers { Found, Ignored };

// For many rays at one moment. The solver is brought up to date once, which walks through all colliders; each
// ray then only asks its tree of bounding boxes. What moves afterwards is met where it was.
class RayCaster {
public:
    explicit RayCaster(Triggers triggers);

    std::optional<RayHit> Cast(const glm::vec2& from, const glm::vec2& to, Layers layers = allLayers) const;

private:
    const b2World& world_;
    Triggers triggers_;
};

// The flat physics of the World: colliders, bodies and joints, whatever their z is. It makes a step of
// Time::physicsStepSeconds after every OnPhysicsStep, then the colliders tell what they touch.
//
// The solver only lets bodies meet if one of them is dynamic. So whatever moves is dynamic to it, also what
// our transforms or velocities lead; that is just too heavy to be pushed.
//
// From OnLateFrame until the frame is drawn, bodies stand between their last steps (PoseInterpolation): that
// is where a camera should follow them. At all other times their transforms tell the truth.
//
// Gravity, the layers that touch and ignored pairs are reset when a scene is loaded as the only one.
class Physics {
public:
    static Physics& Current();

    Physics();
    ~Physics();

    glm::vec2 gravity() const;
    void SetGravity(const glm::vec2& gravity); // 9.81 downwards

    // Whether objects of these layers touch each other. All do at first.
    void SetLayersTouch(Layers some, Layers others, bool doTouch);
    void SetIgnored(const Collider& one, const Collider& other, bool isIgnored);

    // What is there now, triggers too; what came last is last.
    std::vector<Ref<Collider>> FindInCircle(const glm::vec2& center, float radius, Layers layers = allLayers);
    std::vector<Ref<Collider>> FindAt(const glm::vec2& point, Layers layers = allLayers) {
        return FindInCircle(point, 0, layers);
    }
    std::optional<RayHit> CastRay(const glm::vec2& from, const glm::vec2& to, Layers layers = allLayers,
        Triggers triggers = Triggers::Found);

private:
    friend class Collider;
    friend class RigidBody;
    friend class Joint;
    friend class RayCaster;

    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Remove(RigidBody& body);
    void Update(); // brings the solver up to date with the scene
    void Step();
    void ResetSettings();
    void ShowBetweenSteps();
    void PutBodiesBack();

    std::unique_ptr<ContactRules> rules_;
    std::unique_ptr<b2World> world_;
    std::unique_ptr<Touches> touches_;
    std::vector<Collider*> colliders_; // these three: all that are enabled
    std::vector<RigidBody*> bodies_;
    std::vector<Joint*> joints_;
    b2Body* ground_; // what joints without another body hold on to
    bool isShowingBetweenSteps_ = false;
    Lifetime lifetime_;
};
