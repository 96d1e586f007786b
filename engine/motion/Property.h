#pragma once

#include "engine/scene/SceneObject.h"

#include <functional>
#include <type_traits>

// A value of something in the scene that can be set in motion: its present value is read, others are
// written. Numbers, vectors, colours and rotations move smoothly, anything else jumps at the end.
template <class T> struct Property {
    Ref<SceneObject> object;
    CancellationToken owner; // motion ends with it
    std::function<T()> get;
    std::function<void(const T&)> set;
};

// `PropertyOf(panel, &GroupOpacity::alpha)`
template <class Owner, class Base, class T> Property<T> PropertyOf(Owner& owner, T Base::*field) {
    return {owner.object(), owner, [&owner, field] { return owner.*field; },
        [&owner, field](const T& value) { owner.*field = value; }};
}

// `PropertyOf(rectangle, &UIRectangle::anchoredPosition, &UIRectangle::SetAnchoredPosition)`
template <class Owner, class Base, class Result, class Parameter>
Property<std::decay_t<Result>> PropertyOf(
    Owner& owner, Result (Base::*get)() const, void (Base::*set)(Parameter)) {
    return {owner.object(), owner, [&owner, get] { return (owner.*get)(); },
        [&owner, set](const std::decay_t<Result>& value) { (owner.*set)(value); }};
}

// `PropertyOf(*this, [this] { return depth_; }, [this](float depth) { ... })`
template <class Owner, class Get, class Set>
auto PropertyOf(Owner& owner, Get get, Set set) -> Property<std::decay_t<std::invoke_result_t<Get>>> {
    return {owner.object(), owner, std::move(get), std::move(set)};
}

// Of anything with a colour: a sprite, a text, an image.
template <class Owner> Property<float> AlphaOf(Owner& owner) {
    return PropertyOf(
        owner, [&owner] { return owner.color.alpha; }, [&owner](float alpha) { owner.color.alpha = alpha; });
}

// One component of a vector: `PartOf(LocalPositionOf(object), 0)` is x.
template <class Vector> Property<float> PartOf(Property<Vector> whole, int part) {
    return {whole.object, whole.owner, [get = whole.get, part] { return get()[part]; },
        [whole, part](float value) {
            Vector changed = whole.get();
            changed[part] = value;
            whole.set(changed);
        }};
}

Property<glm::vec3> PositionOf(SceneObject& object);
Property<glm::vec3> LocalPositionOf(SceneObject& object);
Property<glm::vec3> LocalScaleOf(SceneObject& object);
Property<glm::quat> LocalRotationOf(SceneObject& object); // by the shortest way
Property<float> LocalAngleOf(SceneObject& object);        // about z; goes on beyond a full turn
