#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Random.h"

namespace RandomUtils {

enum class Clip { No, BelowZero };

// Uniform, from `mean` - `delta` to `mean` + `delta`.
float UniformMeanDelta(float mean, float delta, Clip clip = Clip::No);
// The same with a share of the mean.
float UniformMeanFractionalDelta(float mean, float fractionalDelta, Clip clip = Clip::No);

std::string RandomAlphanumericString(int size);
std::string NewParseObjectId(int size = 10); // for a record that the backend will store
std::string NewParseLocalId(int size = 10);  // "local_...", for what this device made

// One seed always gives the same order.
template <class T> void Shuffle(std::vector<T>& values, std::uint64_t seed) { Random(seed).Shuffle(values); }

} // namespace RandomUtils
