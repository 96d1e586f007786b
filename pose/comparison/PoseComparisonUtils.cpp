/*
 * Fits one group of vectors to another by a common turn and scale, then measures how far their
 * directions still differ. Callers run the two steps in that order on the same lists.
 */
#include "pose/comparison/PoseComparisonUtils.h"

#include <algorithm>
#include <complex>

using Complex = std::complex<double>;

static Complex ToComplex(glm::vec2 vector) { return {vector.x, vector.y}; }

// A vector too short to have a direction becomes (0, 0), which is at distance 1 from any unit
// vector.
static glm::vec2 Unit(glm::vec2 vector) {
    const float length = glm::length(vector);
    return length < 1e-5f ? glm::vec2(0) : vector / length;
}

void PoseComparisonUtils::FixRotationAndScale(const std::vector<float>& weights,
    std::vector<glm::vec2>& inputCoordinates, const std::vector<glm::vec2>& targetCoordinates,
    double graceLevel) {
    // As complex numbers, points are turned and scaled by a multiplication. The best factor is that of least
    // squares.
    Complex sum = 0;
    double inputSize = 0;
    for (std::size_t i = 0; i < inputCoordinates.size(); ++i) {
        const Complex input = ToComplex(inputCoordinates[i]);
        // The product's angle is the turn from input to target. Input (1, 0) and target (0, 2)
        // give 2i: a turn of 90 degrees and a scale of 2.
        sum += std::conj(input) * ToComplex(targetCoordinates[i]) * double(weights[i]);
        inputSize += std::norm(input) * weights[i];
    }
    // Without any weighted length there is nothing to fit, and the division below would fail.
    if (inputSize == 0)
        return;
    const double limit = graceLevel * M_PI / 18;
    // Only the turn is limited; the scale is applied in full.
    const Complex factor = std::polar(std::abs(sum) / inputSize, std::clamp(std::arg(sum), -limit, limit));
    for (glm::vec2& point : inputCoordinates) {
        const Complex fitted = ToComplex(point) * factor;
        point = {fitted.real(), fitted.imag()};
    }
}

double PoseComparisonUtils::PoseDistanceToPercentage(const std::vector<float>& weights,
    const std::vector<glm::vec2>& inputCoordinates, const std::vector<glm::vec2>& targetCoordinates) {
    double distance = 0;
    double weightSum = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        // Directions 20 degrees apart are 0.347 from each other and score about 65; from 60
        // degrees on, the distance is at least 1 and the score 0.
        distance += weights[i] * glm::distance(Unit(inputCoordinates[i]), Unit(targetCoordinates[i]));
        weightSum += weights[i];
    }
    const double similarity = (1 - distance / weightSum) * 100;
    return similarity > 0 ? similarity : 0; // also if it is no number
}
