#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/FrameHandlers.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Transform.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

enum class Search { ActiveOnly, InactiveToo };
enum class Placement { KeepLocal, KeepInWorld };

class SceneObject;

// Where new objects go that have no other parent.
SceneObject& ActiveScene();

// A node of the scene tree: a name, a tag, components and children. A scene is such an object, too.
//
// While a function fills an object, nothing on it runs. When the outermost such function has returned,
// all of it is created: first every OnCreated in the order of the tree, then every OnEnabled.
//
// Destroyed objects leave the tree, but their memory stays until the frame is over. That is why an
// object may be destroyed by its own handlers.
class SceneObject {
public:
    using Fill = std::function<void(SceneObject&)>;

    explicit SceneObject(std::string ownName) : name(std::move(ownName)) {}
    SceneObject(const SceneObject&) = delete;
    SceneObject& operator=(const SceneObject&) = delete;

    std::string name;
    std::string tag;
    Layers layer = defaultLayer;

    // Never given to another object: a key for maps.
    std::uint64_t id() const { return id_; }

    SceneObject* parent() const { return parent_; }
    bool IsWithin(const SceneObject& other) const; // is that one, or somewhere below it
    const std::vector<std::unique_ptr<SceneObject>>& children() const { return children_; }
    const std::vector<std::unique_ptr<Component>>& components() const { return components_; }
    void SetParent(SceneObject& parent, Placement placement = Placement::KeepLocal); // as its last child

    // Among its parent's children. Of the interface's elements, later ones are in front.
    std::size_t siblingIndex() const;
    void SetSiblingIndex(std::size_t index); // beyond the last: the last

    Transform& transform() const { return transform_; }

    SceneObject& Add(std::string childName, const Fill& fill = {});

    // Adds a copy of this object as it is now, with all that is on and below it, to a parent. Who listens
    // to the original does not listen to the copy. Where nothing needs to be copied live, use a Template.
    SceneObject& Copy(SceneObject& copyParent) const;

    template <class T> T& Add(const std::function<void(T&)>& fill = {}) {
        T& component = static_cast<T&>(Attach(std::make_unique<T>(), FindFrameHandlers<T>()));
        try {
            if (fill)
                fill(component);
        } catch (...) {
            Remove(component);
            throw;
        }
        Create(component);
        return component;
    }

    bool IsActive() const { return isActive_; }
    bool IsActiveInScene() const; // all its parents are active, too
    void SetActive(bool isActive);

    void Destroy(); // at the end of the frame; twice is harmless
    void DestroyAfter(float seconds);
    void DestroyNow(); // before the next statement
    bool IsMarkedAsDestroyed() const;

    // The first component of a type, which may also be a base class or an interface.
    template <class T> Ref<T> Find() const {
        for (const std::unique_ptr<Component>& component : components_)
            if (T* found = dynamic_cast<T*>(component.get()))
                return Ref<T>(found, *component);
        return {};
    }

    // On this object or the nearest parent.
    template <class T> Ref<T> FindInParents() const {
        Ref<T> found;
        for (const SceneObject* object = this; object && !found; object = object->parent_)
            found = object->Find<T>();
        return found;
    }

    // On this object or below, in the order of the tree.
    template <class T> Ref<T> FindInChildren(Search search = Search::ActiveOnly) {
        Ref<T> found;
        FindInTree(search, [&](SceneObject& object) { return bool(found = object.Find<T>()); });
        return found;
    }

    template <class T> std::vector<Ref<T>> FindAllInChildren(Search search = Search::ActiveOnly) {
        std::vector<Ref<T>> found;
        FindInTree(search, [&](SceneObject& object) {
            for (const std::unique_ptr<Component>& component : object.components_)
                if (T* match = dynamic_cast<T*>(component.get()))
                    found.emplace_back(match, *component);
            return false;
        });
        return found;
    }

    Ref<SceneObject> FindNamed(std::string_view wanted, Search search = Search::ActiveOnly);
    std::vector<Ref<SceneObject>> FindAllTagged(std::string_view wanted);
    Ref<SceneObject> FindTagged(std::string_view wanted);

    operator const CancellationToken&() const { return lifetime_; }

private:
    friend class Scenes;
    enum class Stage { BeingBuilt, Alive, Destroyed };

    Component& Attach(std::unique_ptr<Component> component, FrameHandlers frameHandlers);
    static void Create(Component& component);
    void BringToLife();
    void UpdateComponents();
    // This object or the first below that the condition picks.
    Ref<SceneObject> FindInTree(Search search, const std::function<bool(SceneObject&)>& condition);
    std::vector<SceneObject*> WithAllChildren();
    std::vector<Component*> AllComponents();
    std::unique_ptr<SceneObject> Detach();
    std::unique_ptr<Component> Remove(Component& component);
    bool IsUsedByWorkers();
    Task<void> WaitAndDestroy(float seconds);

    static inline std::uint64_t lastId_ = 0;

    const std::uint64_t id_ = ++lastId_;
    Stage stage_ = Stage::BeingBuilt;
    bool isActive_ = true;
    bool isMarkedAsDestroyed_ = false;
    SceneObject* parent_ = nullptr;
    mutable Transform transform_ {*this};
    std::vector<std::unique_ptr<Component>> components_;
    std::vector<std::unique_ptr<SceneObject>> children_;
    Lifetime lifetime_;
};
