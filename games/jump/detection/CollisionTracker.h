#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

#include <string>

namespace BunnyHop {

// Tells whether the trigger on its object touches something with a tag.
class CollisionTracker : public Component {
public:
    std::string tag; // set by the scene
    ReactiveProperty<bool> colliding {false};

protected:
    void OnStart() override;

private:
    void Note(const Ref<Collider>& other, bool isColliding);
};

} // namespace BunnyHop
