#pragma once

#include "pose/common/BasicUtils.h"
#include "pose/common/History.h"

// The scale of a body over its last few poses, 0 if none of them has one.
template <class T, class ScaleOf> double AveragePixelsPerInch(const History<T>& history, ScaleOf scaleOf) {
    static constexpr std::size_t kNumOfSamplesForComputingAvgPpi = 5;
    const auto& items = history.ItemsFromNewToOld();
    std::vector<double> scales;
    for (std::size_t i = 0; i < std::min(items.size(), kNumOfSamplesForComputingAvgPpi); ++i)
        if (const double scale = scaleOf(items[i].item); scale > 0)
            scales.push_back(scale);
    return BasicUtils::Average(scales);
}
