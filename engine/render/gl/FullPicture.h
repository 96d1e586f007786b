#pragma once

#include "engine/render/gl/GlProgram.h"

constexpr unsigned screenFramebuffer = 0;

// Runs a program once for every pixel of a framebuffer, the screen's or a texture's. The program is in use,
// and was made with Shaders::fullVertex.
void FillPicture(const GlProgram& program, unsigned framebuffer, glm::ivec2 size);

// A framebuffer that draws into a texture or reads from it, until the next call.
unsigned FramebufferOn(unsigned texture);

// Binds a texture for the sampler of that name.
void UseTexture(const GlProgram& program, const char* sampler, int unit, unsigned texture);
