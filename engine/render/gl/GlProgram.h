#pragma once

#include <glm/glm.hpp>

#include <string>
#include <string_view>

// A compiled pair of shaders. `defines` are lines that switch parts of the source on. Programs stay until
// the process ends, when the driver is the first to go.
class GlProgram {
public:
    GlProgram(std::string_view vertexSource, std::string_view fragmentSource, std::string_view defines = {});
    GlProgram(const GlProgram&) = delete;
    GlProgram& operator=(const GlProgram&) = delete;

    // From here on it draws, and takes the values that are set.
    void Use() const;
    void Set(const char* uniform, int value) const;
    void Set(const char* uniform, float value) const;
    void Set(const char* uniform, const glm::vec2& value) const;
    void Set(const char* uniform, const glm::vec3& value) const;
    void Set(const char* uniform, const glm::vec4& value) const;
    void Set(const char* uniform, const glm::mat3& value) const;
    void Set(const char* uniform, const glm::mat4& value) const;

private:
    int Place(const char* uniform) const;

    unsigned id_ = 0;
};
