#pragma once

#include "engine/async/Event.h"
#include "engine/scene/SceneObject.h"

#include <map>

enum class LoadMode { Single, Additive };

// All scenes of the World, by name. A scene is built by a function that is registered under its name,
// and unloaded by destroying it.
class Scenes {
public:
    Scenes();

    void Register(const std::string& name, SceneObject::Fill build); // throws for a name that it has
    bool Has(const std::string& name) const { return builders_.contains(name); }

    // Happens between two frames. A single scene takes the place of all others, which are destroyed
    // before anything in it is created, and becomes the active one. Whoever awaits the load continues
    // before anything in the scene starts.
    Task<Ref<SceneObject>> Load(std::string name, LoadMode mode);

    // Between the end of the old scenes and the building of a single new one. The time scale is 1 again, and
    // services forget here what the last game has set: gravity, layers that touch, blur.
    Event<> allScenesUnloaded;

    // Every scene is a child of the root: what is looked for from here is found in all scenes.
    SceneObject& root() { return *root_; }

    // New objects without a parent belong to the active scene. There always is one.
    SceneObject& activeScene();
    void SetActiveScene(SceneObject& scene);
    Event<Ref<SceneObject>> activeSceneChanged;

    // Moves an object to where no load destroys it.
    void KeepThroughLoads(SceneObject& object) { object.SetParent(*keptObjects_); }

    void MarkAsDestroyed(SceneObject& object) { markedObjects_.push_back(object); }
    void MarkAsDestroyed(Component& component) { markedComponents_.push_back(component); }
    void DestroyMarked();
    void FreeDestroyed();
    void DestroyAll();

    operator const CancellationToken&() const { return lifetime_; }

private:
    friend class SceneObject;

    void DestroyScenes();

    std::map<std::string, SceneObject::Fill> builders_;
    std::unique_ptr<SceneObject> root_ = std::make_unique<SceneObject>("Root");
    SceneObject* keptObjects_;
    Ref<SceneObject> activeScene_;
    std::vector<Ref<SceneObject>> markedObjects_;
    std::vector<Ref<Component>> markedComponents_;
    std::vector<std::unique_ptr<SceneObject>> destroyedObjects_; // freed when the frame is over
    std::vector<std::unique_ptr<Component>> destroyedComponents_;
    Lifetime lifetime_;
};
