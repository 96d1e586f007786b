#pragma once

#include <vector>

namespace BunnyHop {

// How several samples are reduced to one value.
enum class Deviation { Mean, Median, RootMeanSquare };

// All of these throw std::out_of_range for an empty list.
namespace DeviationExtension {

float CalculateValue(Deviation deviation, const std::vector<float>& values);
float FindMean(const std::vector<float>& values);
float FindMedian(std::vector<float> values);                // of two in the middle, the lower
float FindRootMeanSquare(const std::vector<float>& values); // negative if all values are

} // namespace DeviationExtension

} // namespace BunnyHop
