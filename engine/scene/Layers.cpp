#include "engine/scene/Layers.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

Layers LayerNamed(std::string_view name) {
    static std::vector<std::string> names {"Default"};
    const auto found = std::find(names.begin(), names.end(), name);
    const std::ptrdiff_t index = found - names.begin();
    if (found == names.end()) {
        if (index == 32)
            throw std::runtime_error("No room for another layer: " + std::string(name));
        names.emplace_back(name);
    }
    return Layers(1) << index;
}
