#include "PeopleFinder.h"

#include "Body.h"

namespace {

constexpr int trainedNodeCount = 17;
constexpr float searchRadiusPerSize = 0.12f;
constexpr float smallestSearchRadius = 1.2f; // in cells

// The network expects knees and ankles near the floor. In a high kick it sees them, but far from there.
constexpr int firstTrainedKnee = 13, firstTrainedAnkle = 15;
constexpr float kneeSearchFactor = 2, ankleSearchFactor = 3;

// The heat of a person's centre times the mean score of its nodes tells people from
// background: in `faintPresence` nobody is, in `clearPresence` surely someone. Between them the nodes fade
// in.
constexpr float faintPresence = 0.08f, clearPresence = 0.16f;

// The trained network numbers nodes in its own order and has no chest: that lies midway
// between the shoulders. So each of our nodes is the mean of two of its nodes, mostly equal ones.
constexpr int trainedLeftShoulder = 5, trainedRightShoulder = 6;
const std::vector<int32_t> firstSource = {
    0, trainedRightShoulder, 6, 8, 10, 5, 7, 9, 12, 14, 16, 11, 13, 15, 2, 1, 4, 3};
const std::vector<int32_t> secondSource = {
    0, trainedLeftShoulder, 6, 8, 10, 5, 7, 9, 12, 14, 16, 11, 13, 15, 2, 1, 4, 3};

// (rows * columns, 2): the y and x of every cell.
Tensor CellPositions(NetworkWriter& writer, int rows, int columns) {
    std::vector<float> positions;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
            positions.insert(positions.end(), {static_cast<float>(row), static_cast<float>(column)});
    return writer.Constant(positions, {rows * columns, 2});
}

// Keeps the values that are the largest within two cells and drops the others below 0.
Tensor Peaks(NetworkWriter& writer, const Tensor& heat) {
    Tensor belowPeak = writer.Subtract(heat, writer.LargestNearby(heat, 5));
    return writer.Add(heat, writer.Multiply(belowPeak, 1e4f));
}

// exp(-(distance / radius)^2) from every line of the grid to every expected position: (people, lines, nodes).
Tensor Nearness(NetworkWriter& writer, const Tensor& expected, int lineCount, const Tensor& radius) {
    int people = expected.shape[0];
    Tensor lines = writer.Counting({1, lineCount, 1});
    Tensor distance = writer.Subtract(lines, writer.Reshape(expected, {people, 1, trainedNodeCount}));
    Tensor relative = writer.Divide(distance, writer.Reshape(radius, {people, 1, trainedNodeCount}));
    return writer.Exponential(writer.Multiply(writer.Multiply(relative, relative), -1.0f));
}

// How far each person's nodes may lie from where they are expected: (people, nodes).
Tensor SearchRadius(NetworkWriter& writer, const Tensor& expectedY, const Tensor& expectedX) {
    auto extent = [&](const Tensor& positions) {
        return writer.Subtract(writer.Largest(positions, 1), writer.Smallest(positions, 1));
    };
    Tensor size = writer.Maximum(extent(expectedY), extent(expectedX));
    Tensor radius = writer.Maximum(writer.Multiply(size, searchRadiusPerSize), smallestSearchRadius);

    std::vector<float> factors(firstTrainedKnee, 1);
    factors.resize(firstTrainedAnkle, kneeSearchFactor);
    factors.resize(trainedNodeCount, ankleSearchFactor);
    return writer.Multiply(
        writer.Reshape(radius, {expectedY.shape[0], 1}), writer.Constant(factors, {1, trainedNodeCount}));
}

Tensor ToBodyNodes(NetworkWriter& writer, const Tensor& values) {
    Tensor first = writer.Gather(values, writer.Constant(firstSource, {BodyNodeCount}), 1);
    Tensor second = writer.Gather(values, writer.Constant(secondSource, {BodyNodeCount}), 1);
    return writer.Multiply(writer.Add(first, second), 0.5f);
}

Tensor Coordinate(NetworkWriter& writer, const Tensor& points, int which) {
    int people = points.shape[0], nodes = points.shape[1];
    return writer.Reshape(writer.Slice(points, {0, 0, which}, {people, nodes, 1}), {people, nodes});
}

} // namespace

People FindPeople(NetworkWriter& writer, const PoseHeads& heads, int count) {
    int rows = heads.center.shape[1], columns = heads.center.shape[2], cells = rows * columns;
    Tensor cellPositions = CellPositions(writer, rows, columns);

    Tensor peaks = Peaks(writer, writer.Logistic(heads.center));
    NetworkWriter::Ranking centers = writer.LargestValues(writer.Reshape(peaks, {cells}), count);

    Tensor middle = writer.Reshape(writer.Gather(cellPositions, centers.indices, 0), {count, 1, 2});
    Tensor reach =
        writer.Gather(writer.Reshape(heads.nodeReach, {cells, trainedNodeCount, 2}), centers.indices, 0);
    Tensor expected = writer.Add(reach, middle);

    // Each expected node moves to the strongest heat near it.
    Tensor expectedY = Coordinate(writer, expected, 0), expectedX = Coordinate(writer, expected, 1);
    Tensor radius = SearchRadius(writer, expectedY, expectedX);
    Tensor nearRow =
        writer.Reshape(Nearness(writer, expectedY, rows, radius), {count, rows, 1, trainedNodeCount});
    Tensor nearColumn =
        writer.Reshape(Nearness(writer, expectedX, columns, radius), {count, 1, columns, trainedNodeCount});
    Tensor match = writer.Multiply(writer.Multiply(writer.Logistic(heads.nodeHeat), nearRow), nearColumn);
    Tensor bestCells = writer.IndexOfLargest(writer.Reshape(match, {count, cells, trainedNodeCount}), 1);

    std::vector<int32_t> nodeNumbers, firstElements;
    for (int person = 0; person < count; ++person) {
        for (int node = 0; node < trainedNodeCount; ++node) {
            nodeNumbers.push_back(node);
            firstElements.push_back(person * cells * trainedNodeCount);
        }
    }
    Shape perNode = {count, trainedNodeCount};
    Tensor elements =
        writer.Add(writer.Multiply(bestCells, writer.Constant(std::vector<int32_t> {trainedNodeCount}, {1})),
            writer.Constant(nodeNumbers, perNode));
    Tensor offsets =
        writer.Gather(writer.Reshape(heads.nodeOffset, {cells * trainedNodeCount, 2}), elements, 0);
    Tensor points = writer.Add(writer.Gather(cellPositions, bestCells, 0), offsets);
    Tensor nodeScores = writer.Gather(writer.Reshape(match, {count * cells * trainedNodeCount}),
        writer.Add(elements, writer.Constant(firstElements, perNode)), 0);

    People people;
    people.y = ToBodyNodes(writer, Coordinate(writer, points, 0));
    people.x = ToBodyNodes(writer, Coordinate(writer, points, 1));
    Tensor scores = ToBodyNodes(writer, nodeScores);
    Tensor presence = writer.Multiply(centers.values, writer.Mean(scores, 1));
    people.nodeScores = writer.Multiply(
        scores, writer.Reshape(writer.Ramp(presence, faintPresence, clearPresence), {count, 1}));
    return people;
}
