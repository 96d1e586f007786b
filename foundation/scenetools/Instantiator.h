#pragma once // not used by the application yet

#include "engine/scene/Template.h"

// Adds a copy of a template below its own object. For a scene to bind to an event.
class Instantiator : public Component {
public:
    Template<SceneObject> original; // set by the scene

    void Instantiate() const { original.Instantiate(object()); }
};
