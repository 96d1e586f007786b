#pragma once

#include <cstdint>
#include <string_view>

// Layers tell groups of objects apart: a camera leaves some out, a physics query looks at one alone.
// An object is on one layer, a mask may hold many.
using Layers = std::uint32_t;

constexpr Layers defaultLayer = 1;
constexpr Layers allLayers = ~Layers(0);

// The layer of that name, which comes into being when it is first asked for. There is room for 31.
Layers LayerNamed(std::string_view name);
