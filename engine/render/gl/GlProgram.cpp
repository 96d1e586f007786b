#include "engine/render/gl/GlProgram.h"

#include <epoxy/gl.h>
#include <glm/gtc/type_ptr.hpp>

#include <stdexcept>

static unsigned Compile(GLenum kind, std::string_view defines, std::string_view source) {
    const std::string text = "#version 300 es\nprecision highp float;\nprecision highp int;\n"
        + std::string(defines) + std::string(source);
    const char* start = text.c_str();
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    int isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (!isCompiled) {
        char message[2000] = {};
        glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
        throw std::runtime_error(std::string("A shader doesn't compile: ") + message);
    }
    return shader;
}

GlProgram::GlProgram(std::string_view vertexSource, std::string_view fragmentSource, std::string_view defines)
    : id_(glCreateProgram()) {
    for (const unsigned shader : {Compile(GL_VERTEX_SHADER, defines, vertexSource),
             Compile(GL_FRAGMENT_SHADER, defines, fragmentSource)}) {
        glAttachShader(id_, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(id_);
    int isLinked = 0;
    glGetProgramiv(id_, GL_LINK_STATUS, &isLinked);
    if (!isLinked) {
        char message[2000] = {};
        glGetProgramInfoLog(id_, sizeof(message), nullptr, message);
        throw std::runtime_error(std::string("Shaders don't fit together: ") + message);
    }
}

void GlProgram::Use() const { glUseProgram(id_); }

int GlProgram::Place(const char* uniform) const { return glGetUniformLocation(id_, uniform); }

void GlProgram::Set(const char* uniform, int value) const { glUniform1i(Place(uniform), value); }
void GlProgram::Set(const char* uniform, float value) const { glUniform1f(Place(uniform), value); }
void GlProgram::Set(const char* uniform, const glm::vec2& value) const {
    glUniform2fv(Place(uniform), 1, glm::value_ptr(value));
}
void GlProgram::Set(const char* uniform, const glm::vec3& value) const {
    glUniform3fv(Place(uniform), 1, glm::value_ptr(value));
}
void GlProgram::Set(const char* uniform, const glm::vec4& value) const {
    glUniform4fv(Place(uniform), 1, glm::value_ptr(value));
}
void GlProgram::Set(const char* uniform, const glm::mat3& value) const {
    glUniformMatrix3fv(Place(uniform), 1, false, glm::value_ptr(value));
}
void GlProgram::Set(const char* uniform, const glm::mat4& value) const {
    glUniformMatrix4fv(Place(uniform), 1, false, glm::value_ptr(value));
}
