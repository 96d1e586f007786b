/*
 * Listens to the contacts of a wall's collider and removes what touches it, or lets an
 * IDestructibleObject see to that itself. Afterwards the labels of the object are raised for
 * whoever keeps count.
 */
#include "games/party/kit/BoundaryDestructive.h"

#include "engine/physics/Collider.h"
#include "games/party/kit/Bodies.h"
#include "games/party/kit/IDestructibleObject.h"

#include <algorithm>

namespace Bomblin {

constexpr const char* boundaryTag = "Boundary";

void BoundaryDestructive::OnCreated() {
    // The collider must be there before this component, which is why AddBoundary calls AddWall
    // first.
    object().Find<Collider>()->contactBegan.Subscribe(
        *this, [this](const Contact& contact) { HandleContact(contact); });
}

void BoundaryDestructive::HandleContact(const Contact& contact) {
    SceneObject& other = contact.other->object();
    const bool isIgnored = other.tag == boundaryTag || std::ranges::count(ignoredTags, other.tag) > 0;
    // What is already marked as destroyed is skipped, so its labels are not raised again.
    if (isIgnored || other.IsMarkedAsDestroyed())
        return;

    if (const Ref<IDestructibleObject> destructible = other.Find<IDestructibleObject>())
        destructible->OnCollideWithDestructiveBoundary(*object().Find<Collider>());
    else
        other.Destroy();

    if (const Ref<CustomLabel> labels = other.Find<CustomLabel>())
        destroyedObjectLabels.Raise(labels->labels, glm::vec3(PointOf(contact), 0));
}

BoundaryDestructive& AddBoundary(SceneObject& parent, const Rect& area) {
    SceneObject& wall = AddWall(parent, area).object();
    wall.tag = boundaryTag;
    return wall.Add<BoundaryDestructive>();
}

} // namespace Bomblin
