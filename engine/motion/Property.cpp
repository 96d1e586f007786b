#include "engine/motion/Property.h"

template <class T, class Get, class Set> static Property<T> Of(SceneObject& object, Get get, Set set) {
    Transform& transform = object.transform();
    return {object, object, [&transform, get] { return (transform.*get)(); },
        [&transform, set](const T& value) { (transform.*set)(value); }};
}

Property<glm::vec3> PositionOf(SceneObject& object) {
    return Of<glm::vec3>(object, &Transform::position, &Transform::SetPosition);
}

Property<glm::vec3> LocalPositionOf(SceneObject& object) {
    return Of<glm::vec3>(object, &Transform::localPosition, &Transform::SetLocalPosition);
}

Property<glm::vec3> LocalScaleOf(SceneObject& object) {
    return Of<glm::vec3>(object, &Transform::localScale, &Transform::SetLocalScale);
}

Property<glm::quat> LocalRotationOf(SceneObject& object) {
    return Of<glm::quat>(object, &Transform::localRotation, &Transform::SetLocalRotation);
}

Property<float> LocalAngleOf(SceneObject& object) {
    return Of<float>(object, &Transform::localAngle, &Transform::SetLocalAngle);
}
