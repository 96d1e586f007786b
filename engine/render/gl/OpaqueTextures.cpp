#include "engine/render/gl/OpaqueTextures.h"

#include <unordered_set>

static std::unordered_set<unsigned>& OpaqueTextures() {
    static auto& textures = *new std::unordered_set<unsigned>();
    return textures;
}

void SetOpaque(unsigned texture, bool isOpaque) {
    if (isOpaque)
        OpaqueTextures().insert(texture);
    else
        OpaqueTextures().erase(texture);
}

bool IsOpaque(unsigned texture) { return OpaqueTextures().contains(texture); }
