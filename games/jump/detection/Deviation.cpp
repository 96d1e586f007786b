/*
 * Reduces a list of samples to one value, with CalculateValue choosing the function by the enum.
 */
#include "games/jump/detection/Deviation.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace BunnyHop {

namespace DeviationExtension {

float CalculateValue(Deviation deviation, const std::vector<float>& values) {
    switch (deviation) {
    case Deviation::Mean:
        return FindMean(values);
    case Deviation::Median:
        return FindMedian(values);
    case Deviation::RootMeanSquare:
        return FindRootMeanSquare(values);
    }
    throw std::out_of_range("deviation");
}

float FindMean(const std::vector<float>& values) {
    if (values.empty())
        throw std::out_of_range("values");
    // The sum starts from a double, so long lists lose less precision than they would in floats.
    return float(std::accumulate(values.begin(), values.end(), 0.0) / double(values.size()));
}

float FindMedian(std::vector<float> values) {
    std::ranges::sort(values);
    // Of four values this takes index 1, of five index 2. For an empty list the index wraps round
    // to a huge one, and at() throws.
    return values.at((values.size() + 1) / 2 - 1);
}

float FindRootMeanSquare(const std::vector<float>& values) {
    std::vector<float> squares;
    for (const float value : values)
        squares.push_back(value * value);
    const float root = std::sqrt(FindMean(squares));
    const bool areAllNegative = std::ranges::all_of(values, [](float value) { return value < 0; });
    // Squares lose the sign: -3 and -4 give about -3.54, but -3 and 4 give +3.54.
    return areAllNegative ? -root : root;
}

} // namespace DeviationExtension

} // namespace BunnyHop
