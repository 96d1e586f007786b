#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <cmath>

// The value on the way from one (0) to another (1), also beyond. Other types bring their own Mix.

inline float Mix(float from, float to, float way) { return from + (to - from) * way; }
inline double Mix(double from, double to, float way) { return from + (to - from) * way; }
inline int Mix(int from, int to, float way) { return int(std::lround(Mix(double(from), double(to), way))); }
inline glm::vec2 Mix(const glm::vec2& from, const glm::vec2& to, float way) {
    return glm::mix(from, to, way);
}
inline glm::vec3 Mix(const glm::vec3& from, const glm::vec3& to, float way) {
    return glm::mix(from, to, way);
}
inline glm::vec4 Mix(const glm::vec4& from, const glm::vec4& to, float way) {
    return glm::mix(from, to, way);
}
inline glm::quat Mix(const glm::quat& from, const glm::quat& to, float way) {
    return glm::slerp(from, to, way);
}

// What has nothing in between changes at the end.
template <class T> T MixOrSwitch(const T& from, const T& to, float way) {
    if constexpr (requires { T(Mix(from, to, way)); })
        return Mix(from, to, way);
    else
        return way < 1 ? from : to;
}

// The value that is `change` away from another.
template <class T> T Shift(const T& value, const T& change) { return value + change; }
inline glm::quat Shift(const glm::quat& value, const glm::quat& change) { return change * value; }
