#include "engine/scene/Scenes.h"

#include "engine/async/Waits.h"
#include "engine/core/World.h"

#include <utility>

SceneObject& ActiveScene() { return World::Current().scenes.activeScene(); }

Scenes::Scenes() {
    root_->BringToLife();
    keptObjects_ = &root_->Add("Kept objects");
}

void Scenes::Register(const std::string& name, SceneObject::Fill build) {
    if (!builders_.emplace(name, std::move(build)).second)
        throw std::logic_error("There is a scene " + name + " already");
}

Task<Ref<SceneObject>> Scenes::Load(std::string name, LoadMode mode) {
    const auto builder = builders_.find(name);
    if (builder == builders_.end())
        throw std::runtime_error("There is no scene " + name);

    co_await EndOfFrame();
    if (mode == LoadMode::Single) {
        DestroyScenes();
        World::Current().time.SetScale(1);
        allScenesUnloaded.Raise();
    }
    SceneObject& scene = root_->Add(name, [&](SceneObject& newScene) {
        if (mode == LoadMode::Single)
            activeScene_ = newScene;
        builder->second(newScene);
    });
    if (mode == LoadMode::Single)
        activeSceneChanged.Raise(scene);
    co_return scene;
}

SceneObject& Scenes::activeScene() {
    if (!activeScene_) {
        SceneObject& newest = *root_->children().back();
        activeScene_ = &newest == keptObjects_ ? root_->Add("Empty") : newest;
    }
    return *activeScene_;
}

void Scenes::SetActiveScene(SceneObject& scene) {
    activeScene_ = scene;
    activeSceneChanged.Raise(scene);
}

void Scenes::DestroyScenes() {
    while (root_->children().back().get() != keptObjects_)
        root_->children().back()->DestroyNow();
}

void Scenes::DestroyAll() {
    DestroyScenes();
    while (!keptObjects_->children().empty())
        keptObjects_->children().back()->DestroyNow();
}

void Scenes::DestroyMarked() {
    for (std::size_t i = 0; i < markedComponents_.size(); ++i) // handlers may mark more
        if (const Ref<Component> component = markedComponents_[i])
            destroyedComponents_.push_back(component->object().Remove(*component));
    markedComponents_.clear();
    for (std::size_t i = 0; i < markedObjects_.size(); ++i)
        if (const Ref<SceneObject> object = markedObjects_[i])
            object->DestroyNow();
    markedObjects_.clear();
}

void Scenes::FreeDestroyed() {
    // What a worker still uses waits for another frame.
    for (std::unique_ptr<Component>& component : std::exchange(destroyedComponents_, {}))
        if (component->lifetime_.IsUsedByWorkers())
            destroyedComponents_.push_back(std::move(component));
    for (std::unique_ptr<SceneObject>& object : std::exchange(destroyedObjects_, {}))
        if (object->IsUsedByWorkers())
            destroyedObjects_.push_back(std::move(object));
}
