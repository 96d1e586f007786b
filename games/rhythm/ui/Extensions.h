/*
 * Steps through enumerations, picks from lists, writes single coordinates of a transform and mixes
 * colours. The transform setters go through the same kind of property that tweens write, and
 * PartOf narrows it to one axis, so the other two keep their values.
 */
#pragma once

#include "engine/core/Names.h"
#include "engine/core/Random.h"
#include "engine/motion/Mix.h"
#include "engine/motion/Property.h"
#include "engine/render/Color.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <optional>
#include <vector>

namespace Rhythm {

namespace EnumExtension {

// For enumerations that count up from 0. After the last value comes the first.
template <class T>
    requires std::is_enum_v<T>
T EnumNext(T source) {
    // Relies on an empty name for a value that the enumeration lacks. With the values 0, 1 and 2,
    // a source of 1 gives 2, but 2 gives the nameless 3 and so T(), which is 0. A gap in the
    // numbering would lead back to 0 as well.
    const T next = T(int(source) + 1);
    return NameOf(next).empty() ? T() : next;
}

} // namespace EnumExtension

namespace ListExtension {

template <class T> std::optional<T> RandomlyPickOne(const std::vector<T>& list) {
    // An empty list has no index to draw, so it is caught before the generator is asked. The
    // result is a copy of the element.
    return list.empty() ? std::nullopt : std::optional(list[Rng().Below(list.size())]);
}

} // namespace ListExtension

namespace TransformExtension {

inline void SetLocalX(Transform& transform, float x) {
    PartOf(LocalPositionOf(transform.object()), 0).set(x);
}
inline void SetLocalY(Transform& transform, float y) {
    PartOf(LocalPositionOf(transform.object()), 1).set(y);
}
inline void SetLocalZ(Transform& transform, float z) {
    PartOf(LocalPositionOf(transform.object()), 2).set(z);
}
inline void SetScaleX(Transform& transform, float x) { PartOf(LocalScaleOf(transform.object()), 0).set(x); }
inline void SetScaleY(Transform& transform, float y) { PartOf(LocalScaleOf(transform.object()), 1).set(y); }
inline void SetScaleZ(Transform& transform, float z) { PartOf(LocalScaleOf(transform.object()), 2).set(z); }

} // namespace TransformExtension

namespace ColorUtils {

constexpr Color Color255(int red, int green, int blue, int alpha) {
    return Color::Bytes(red, green, blue, alpha);
}

constexpr Color InterpolateColor(const Color& from, const Color& to, float ratio) {
    // The clamp keeps the mix between the two colours: a ratio of 1.4 gives to, and -0.2 gives
    // from.
    return Mix(from, to, std::clamp(ratio, 0.0f, 1.0f));
}

} // namespace ColorUtils

} // namespace Rhythm
