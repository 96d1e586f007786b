#include "engine/scene/SceneObject.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <algorithm>
#include <utility>

void SceneObject::SetParent(SceneObject& parent, Placement placement) {
    for (const SceneObject* above = &parent; above; above = above->parent_)
        if (above == this)
            throw std::logic_error(name + " cannot be moved into itself");
    const glm::vec3 position = transform_.position();
    const glm::quat rotation = transform_.rotation();
    const glm::vec3 scale = transform_.scale();
    std::unique_ptr<SceneObject> self = Detach();
    parent_ = &parent;
    parent.children_.push_back(std::move(self));
    transform_.MarkAsMoved();
    if (placement == Placement::KeepInWorld) {
        transform_.SetPosition(position);
        transform_.SetRotation(rotation);
        transform_.SetScale(scale);
    }
    UpdateComponents();
}

SceneObject& SceneObject::Add(std::string childName, const Fill& fill) {
    SceneObject& child = *children_.emplace_back(std::make_unique<SceneObject>(std::move(childName)));
    child.parent_ = this;
    try {
        if (fill)
            fill(child);
    } catch (...) {
        child.Detach();
        throw;
    }
    child.BringToLife();
    return child;
}

Component& SceneObject::Attach(std::unique_ptr<Component> component, FrameHandlers frameHandlers) {
    component->object_ = this;
    component->frameHandlers_ = frameHandlers;
    return *components_.emplace_back(std::move(component));
}

void SceneObject::Create(Component& component) {
    component.CreateIfActive();
    component.UpdateRunning();
}

void SceneObject::BringToLife() {
    stage_ = Stage::Alive;
    if (IsActiveInScene())
        UpdateComponents();
}

bool SceneObject::IsActiveInScene() const {
    return isActive_ && stage_ == Stage::Alive && (!parent_ || parent_->IsActiveInScene());
}

void SceneObject::SetActive(bool isActive) {
    isActive_ = isActive;
    UpdateComponents();
}

void SceneObject::UpdateComponents() {
    const std::vector<Component*> components = AllComponents();
    for (Component* component : components)
        component->CreateIfActive();
    for (Component* component : components)
        component->UpdateRunning();
}

void SceneObject::Destroy() {
    if (!std::exchange(isMarkedAsDestroyed_, true))
        World::Current().scenes.marked_.push_back(*this);
}

void SceneObject::DestroyAfter(float seconds) { Forget(WaitAndDestroy(seconds)); }

Task<void> SceneObject::WaitAndDestroy(float seconds) {
    co_await Delay(seconds);
    Destroy();
}

void SceneObject::DestroyNow() {
    if (std::exchange(stage_, Stage::Destroyed) == Stage::Destroyed)
        return;
    UpdateComponents();
    const std::vector<Component*> components = AllComponents();
    for (Component* component : components)
        if (std::exchange(component->wasCreated_, false))
            RunGuarded([=] { component->OnDestroyed(); });
    for (Component* component : components)
        component->lifetime_.End();
    for (SceneObject* object : WithAllChildren(Search::InactiveToo))
        object->lifetime_.End();
    World::Current().scenes.destroyed_.push_back(Detach());
}

bool SceneObject::IsMarkedAsDestroyed() const {
    return isMarkedAsDestroyed_ || (parent_ && parent_->IsMarkedAsDestroyed());
}

std::unique_ptr<SceneObject> SceneObject::Detach() {
    auto& siblings = parent_->children_;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [this](auto& child) { return child.get() == this; });
    std::unique_ptr<SceneObject> self = std::move(*place);
    siblings.erase(place);
    return self;
}

bool SceneObject::IsUsedByWorkers() {
    const std::vector<Component*> components = AllComponents();
    return std::any_of(components.begin(), components.end(),
        [](const Component* component) { return component->lifetime_.IsUsedByWorkers(); });
}

std::vector<SceneObject*> SceneObject::WithAllChildren(Search search) {
    std::vector<SceneObject*> objects;
    const std::function<void(SceneObject&)> collect = [&](SceneObject& object) {
        if (search == Search::ActiveOnly && !object.isActive_)
            return;
        objects.push_back(&object);
        for (const std::unique_ptr<SceneObject>& child : object.children_)
            collect(*child);
    };
    collect(*this);
    return objects;
}

std::vector<Component*> SceneObject::AllComponents() {
    std::vector<Component*> components;
    for (SceneObject* object : WithAllChildren(Search::InactiveToo))
        for (const std::unique_ptr<Component>& component : object->components_)
            components.push_back(component.get());
    return components;
}

Ref<SceneObject> SceneObject::FindNamed(std::string_view wanted, Search search) {
    for (SceneObject* object : WithAllChildren(search))
        if (object->name == wanted)
            return *object;
    return {};
}

std::vector<Ref<SceneObject>> SceneObject::FindAllTagged(std::string_view wanted) {
    std::vector<Ref<SceneObject>> found;
    for (SceneObject* object : WithAllChildren(Search::ActiveOnly))
        if (object->tag == wanted)
            found.push_back(*object);
    return found;
}

Ref<SceneObject> SceneObject::FindTagged(std::string_view wanted) {
    const std::vector<Ref<SceneObject>> found = FindAllTagged(wanted);
    return found.empty() ? Ref<SceneObject>() : found.front();
}
