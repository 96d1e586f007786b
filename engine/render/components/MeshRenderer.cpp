#include "engine/render/components/MeshRenderer.h"

void MeshRenderer::Draw(Drawing& drawing) {
    drawing.DrawMesh(transform().worldMatrix(), vertices, indices, picture, color);
}
