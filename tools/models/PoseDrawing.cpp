#include "PoseDrawing.h"

#include "Body.h"

namespace {

// All in cells of the maps.
constexpr float nodeRadius = 1.0f;
constexpr float bandRadius = 0.9f;

// The outermost lines of cells show only nodes that lie right on them. Otherwise the
// decoder's enlarged map has a second, false peak at the rim beside every node near it.
constexpr float rimReach = 0.35f;

// A limb is left out when one of its nodes scores below `faintScore`, and has its full
// strength when both reach `clearScore`.
constexpr float faintScore = 0.1f, clearScore = 0.4f;

// The lines of cells in one direction of the maps, laid out to combine with (people, rows, columns, items).
struct Axis {
    Tensor positions;
    Tensor squaredReach; // a line shows only nodes that are this near
};

Axis MakeAxis(NetworkWriter& writer, int count, const Shape& shape) {
    constexpr float unlimited = 1e6f;
    std::vector<float> squaredReach(count, unlimited);
    squaredReach.front() = squaredReach.back() = rimReach * rimReach;
    return {writer.Counting(shape), writer.Constant(squaredReach, shape)};
}

Tensor PerPerson(NetworkWriter& writer, const Tensor& values) {
    return writer.Reshape(values, {values.shape[0], 1, 1, values.shape[1]});
}

// (people, rows, columns, items) to (1, 1, rows * columns, items). Pooling does this much faster than a
// reduction.
Tensor LargestOfPeople(NetworkWriter& writer, const Tensor& values) {
    const Shape& shape = values.shape;
    return writer.LargestOfColumns(writer.Reshape(values, {1, shape[0], shape[1] * shape[2], shape[3]}));
}

Tensor Square(NetworkWriter& writer, const Tensor& values) { return writer.Multiply(values, values); }

Tensor BellCurve(NetworkWriter& writer, const Axis& axis, const Tensor& centers) {
    Tensor squaredDistance = Square(writer, writer.Subtract(axis.positions, PerPerson(writer, centers)));
    Tensor bell = writer.Exponential(writer.Multiply(squaredDistance, -0.5f / (nodeRadius * nodeRadius)));
    Tensor isWithinReach = writer.Ramp(writer.Subtract(axis.squaredReach, squaredDistance), 0, 1e-3f);
    return writer.Multiply(bell, isWithinReach);
}

Tensor DrawNodes(NetworkWriter& writer, const People& people, const Axis& rows, const Axis& columns) {
    Tensor alongRows =
        writer.Multiply(BellCurve(writer, rows, people.y), PerPerson(writer, people.nodeScores));
    return LargestOfPeople(writer, writer.Multiply(alongRows, BellCurve(writer, columns, people.x)));
}

Tensor DrawLimbs(NetworkWriter& writer, const People& people, const Axis& rows, const Axis& columns) {
    std::vector<int32_t> from, to;
    for (const Limb& limb : bodyLimbs) {
        from.push_back(limb.from);
        to.push_back(limb.to);
    }
    int limbCount = static_cast<int>(bodyLimbs.size());
    Tensor fromNodes = writer.Constant(from, {limbCount}), toNodes = writer.Constant(to, {limbCount});
    auto atStart = [&](const Tensor& values) {
        return PerPerson(writer, writer.Gather(values, fromNodes, 1));
    };
    auto atEnd = [&](const Tensor& values) { return PerPerson(writer, writer.Gather(values, toNodes, 1)); };

    Tensor startX = atStart(people.x), startY = atStart(people.y);
    Tensor acrossX = writer.Subtract(atEnd(people.x), startX),
           acrossY = writer.Subtract(atEnd(people.y), startY);
    Tensor squaredLength = writer.Add(Square(writer, acrossX), Square(writer, acrossY));
    Tensor length = writer.SquareRoot(writer.Add(squaredLength, 1e-4f));
    Tensor directionX = writer.Divide(acrossX, length), directionY = writer.Divide(acrossY, length);

    // Every cell's place relative to the limb: along it from its middle, and beside it.
    Tensor middleX = writer.Add(startX, writer.Multiply(acrossX, 0.5f)),
           middleY = writer.Add(startY, writer.Multiply(acrossY, 0.5f));
    Tensor offsetX = writer.Subtract(columns.positions, middleX),
           offsetY = writer.Subtract(rows.positions, middleY);
    Tensor along = writer.Add(writer.Multiply(offsetX, directionX), writer.Multiply(offsetY, directionY));
    Tensor beside =
        writer.Subtract(writer.Multiply(offsetX, directionY), writer.Multiply(offsetY, directionX));

    // Squared distance from the limb; past its ends the distance from the end counts.
    Tensor halfLength = writer.Multiply(length, 0.5f);
    Tensor within = writer.Maximum(writer.Minimum(along, halfLength), writer.Multiply(halfLength, -1.0f));
    Tensor distance = writer.Add(Square(writer, writer.Subtract(along, within)), Square(writer, beside));

    // A band of full strength with soft edges.
    Tensor closeness = writer.Add(
        writer.Multiply(distance, -2 / (bandRadius * bandRadius)), 2.0f, networkfile::Activation::RELU);
    Tensor weakerScore = writer.Minimum(atStart(people.nodeScores), atEnd(people.nodeScores));
    Tensor strength = writer.Ramp(weakerScore, faintScore, clearScore);
    Tensor band = writer.Multiply(writer.Minimum(closeness, 1.0f), strength);

    // Where limbs of several people cross, each keeps its strength in its own direction.
    auto combine = [&](const Tensor& direction) {
        Tensor forwards = LargestOfPeople(writer, writer.Multiply(band, direction));
        Tensor backwards = LargestOfPeople(writer, writer.Multiply(band, writer.Multiply(direction, -1.0f)));
        Tensor field = writer.Subtract(forwards, backwards);
        return writer.Reshape(field, {ElementCount(field.shape), 1});
    };
    return writer.Concatenate({combine(directionX), combine(directionY)}, 1);
}

} // namespace

PoseMaps DrawPoses(NetworkWriter& writer, const People& people, int rowCount, int columnCount) {
    Axis rows = MakeAxis(writer, rowCount, {1, rowCount, 1, 1});
    Axis columns = MakeAxis(writer, columnCount, {1, 1, columnCount, 1});
    Tensor nodes = DrawNodes(writer, people, rows, columns);
    Tensor limbs = DrawLimbs(writer, people, rows, columns);
    return {writer.Reshape(nodes, {1, rowCount, columnCount, BodyNodeCount}),
        writer.Reshape(limbs, {1, rowCount, columnCount, 2 * static_cast<int>(bodyLimbs.size())})};
}
