#include "engine/render/gl/FullPicture.h"

#include <epoxy/gl.h>

void FillPicture(const GlProgram& program, unsigned framebuffer, glm::ivec2 size) {
    static const unsigned noVertices = [] {
        unsigned id = 0;
        glGenVertexArrays(1, &id);
        return id;
    }();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    program.Set("up", framebuffer == screenFramebuffer ? 1.0f : -1.0f);
    glBindVertexArray(noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

unsigned FramebufferOn(unsigned texture) {
    static const unsigned framebuffer = [] {
        unsigned id = 0;
        glGenFramebuffers(1, &id);
        return id;
    }();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    return framebuffer;
}

void UseTexture(const GlProgram& program, const char* sampler, int unit, unsigned texture) {
    glActiveTexture(GL_TEXTURE0 + unsigned(unit));
    glBindTexture(GL_TEXTURE_2D, texture);
    glActiveTexture(GL_TEXTURE0);
    program.Set(sampler, unit);
}
