#include "engine/render/Renderer.h"

#include "engine/render/RenderList.h"

static unsigned NextNumber() {
    static unsigned number = 0;
    return ++number;
}

Renderer::Renderer() : number_(NextNumber()) {}
void Renderer::OnEnabled() { RenderList::Current().Add(*this); }
void Renderer::OnDisabled() { RenderList::Current().Remove(*this); }
