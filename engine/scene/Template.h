#pragma once

#include "engine/scene/SceneObject.h"

// A function that builds an object and returns the component by which callers know it. Scenes keep
// templates by value; an empty one was left out by the scene.
template <class T> class Template {
public:
    using Build = std::function<T&(SceneObject&)>;

    Template() = default;
    Template(std::string name, Build build) : name_(std::move(name)), build_(std::move(build)) {}

    explicit operator bool() const { return bool(build_); }

    // The copy is created when this returns, and starts later: the caller can still set fields.
    T& Instantiate(SceneObject& parent = ActiveScene()) const {
        T* component = nullptr;
        parent.Add(name_, [&](SceneObject& object) { component = &build_(object); });
        return *component;
    }

    // At a point of the world, turned as the template is.
    T& InstantiateAt(const glm::vec3& position, SceneObject& parent = ActiveScene()) const {
        T* component = nullptr;
        parent.Add(name_, [&](SceneObject& object) {
            component = &build_(object);
            object.transform().SetPosition(position);
        });
        return *component;
    }

    // Every later copy gets the change.
    void Change(std::function<void(T&)> change) {
        build_ = [build = std::move(build_), change = std::move(change)](SceneObject& object) -> T& {
            T& component = build(object);
            change(component);
            return component;
        };
        prototypeObject_.reset();
    }

    // An instance that is never created, for callers that read a template's fields.
    const T& prototype() {
        if (!prototypeObject_) {
            prototypeObject_ = std::make_shared<SceneObject>(name_);
            prototype_ = &build_(*prototypeObject_);
        }
        return *prototype_;
    }

private:
    std::string name_;
    Build build_;
    std::shared_ptr<SceneObject> prototypeObject_;
    const T* prototype_ = nullptr;
};
