#include "engine/scene/SceneObject.h"

#include "engine/async/Waits.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

#include <algorithm>
#include <utility>

bool SceneObject::IsWithin(const SceneObject& other) const {
    return this == &other || (parent_ && parent_->IsWithin(other));
}

void SceneObject::SetParent(SceneObject& parent, Placement placement) {
    if (parent.IsWithin(*this))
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

std::size_t SceneObject::siblingIndex() const {
    const auto& siblings = parent_->children_;
    return std::size_t(
        std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get) - siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index) {
    std::unique_ptr<SceneObject> self = Detach();
    auto& siblings = parent_->children_;
    siblings.insert(siblings.begin() + std::ptrdiff_t(std::min(index, siblings.size())), std::move(self));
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

SceneObject& SceneObject::Copy(SceneObject& copyParent) const {
    return copyParent.Add(name, [this](SceneObject& copy) {
        copy.tag = tag;
        copy.layer = layer;
        copy.isActive_ = isActive_;
        copy.transform_.SetLocalPosition(transform_.localPosition());
        copy.transform_.SetLocalRotation(transform_.localRotation());
        copy.transform_.SetLocalScale(transform_.localScale());
        for (const std::unique_ptr<Component>& component : components_) {
            const std::size_t count = copy.components_.size();
            component->CopyTo(copy);
            for (std::size_t i = count; i < copy.components_.size(); ++i)
                copy.components_[i]->isEnabled_ = component->isEnabled_;
        }
        for (const std::unique_ptr<SceneObject>& child : children_)
            child->Copy(copy);
    });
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
        World::Current().scenes.MarkAsDestroyed(*this);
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
        component->CallDestroyed();
    for (Component* component : components)
        component->lifetime_.End();
    for (SceneObject* object : WithAllChildren())
        object->lifetime_.End();
    World::Current().scenes.destroyedObjects_.push_back(Detach());
}

bool SceneObject::IsMarkedAsDestroyed() const {
    return isMarkedAsDestroyed_ || (parent_ && parent_->IsMarkedAsDestroyed());
}

std::unique_ptr<SceneObject> SceneObject::Detach() {
    auto& siblings = parent_->children_;
    const auto position = siblings.begin() + std::ptrdiff_t(siblingIndex());
    std::unique_ptr<SceneObject> self = std::move(*position);
    siblings.erase(position);
    return self;
}

bool SceneObject::IsUsedByWorkers() {
    const std::vector<Component*> components = AllComponents();
    return std::any_of(components.begin(), components.end(),
        [](const Component* component) { return component->lifetime_.IsUsedByWorkers(); });
}

std::unique_ptr<Component> SceneObject::Remove(Component& component) {
    component.SetEnabled(false);
    component.CallDestroyed();
    component.lifetime_.End();
    const auto place = std::find_if(
        components_.begin(), components_.end(), [&](auto& each) { return each.get() == &component; });
    std::unique_ptr<Component> removed = std::move(*place);
    components_.erase(place);
    return removed;
}

Ref<SceneObject> SceneObject::FindInTree(Search search, const std::function<bool(SceneObject&)>& condition) {
    if (search == Search::ActiveOnly && !isActive_)
        return {};
    if (condition(*this))
        return *this;
    for (const std::unique_ptr<SceneObject>& child : children_)
        if (const Ref<SceneObject> found = child->FindInTree(search, condition))
            return found;
    return {};
}

std::vector<SceneObject*> SceneObject::WithAllChildren() {
    std::vector<SceneObject*> objects;
    FindInTree(Search::InactiveToo, [&](SceneObject& object) {
        objects.push_back(&object);
        return false;
    });
    return objects;
}

std::vector<Component*> SceneObject::AllComponents() {
    std::vector<Component*> components;
    for (SceneObject* object : WithAllChildren())
        for (const std::unique_ptr<Component>& component : object->components_)
            components.push_back(component.get());
    return components;
}

Ref<SceneObject> SceneObject::FindNamed(std::string_view wanted, Search search) {
    return FindInTree(search, [&](SceneObject& object) { return object.name == wanted; });
}

std::vector<Ref<SceneObject>> SceneObject::FindAllTagged(std::string_view wanted) {
    std::vector<Ref<SceneObject>> found;
    FindInTree(Search::ActiveOnly, [&](SceneObject& object) {
        if (object.tag == wanted)
            found.push_back(object);
        return false;
    });
    return found;
}

Ref<SceneObject> SceneObject::FindTagged(std::string_view wanted) {
    return FindInTree(Search::ActiveOnly, [&](SceneObject& object) { return object.tag == wanted; });
}
