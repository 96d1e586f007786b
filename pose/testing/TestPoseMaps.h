/*
 * Draws poses into the two kinds of maps that a pose network gives, and serves them through a
 * network that ignores its picture. A test adds poses, nodes or limbs to TestPoseMaps and installs
 * it. Networks made afterwards refer to the same maps, so changes show in the next ReadOutput.
 */
#pragma once

#include "engine/nn/Network.h"
#include "pose/body/Pose.h"

#include <opencv2/core.hpp>

// What a perfect pose network says: maps of 32 x 18 cells for a picture of 256 x 144 pixels.
class TestPoseMaps {
public:
    static constexpr int cellSize = 8; // pixels

    // 144 / 8 = 18 rows and 256 / 8 = 32 columns, with a channel for each node.
    cv::Mat nodeMaps = cv::Mat::zeros(18, 32, CV_32FC(18));
    // Two channels for each limb: the x and y of its direction.
    cv::Mat pafMaps = cv::Mat::zeros(18, 32, CV_32FC(34));

    // Only what is detected of it.
    void Add(const Pose& pose) {
        for (int i = 0; i < Pose::nodeNumber; ++i)
            if (pose.nodes[i].isDetected)
                AddNode(i, pose.nodes[i].ToPoint());
        for (int i = 0; i < Pose::limbNumber; ++i) {
            const PoseNode& a = pose.nodes[PoseConfig::limbToNodeIndexes[i][0]];
            const PoseNode& b = pose.nodes[PoseConfig::limbToNodeIndexes[i][1]];
            if (a.isDetected && b.isDetected)
                AddLimb(i, a.ToPoint(), b.ToPoint());
        }
    }

    // A bell around the place with a sigma of one cell. At (128, 72), a corner between cells, the
    // four nearest centers are half a cell off both ways and get exp(-0.25), about 0.78.
    void AddNode(int nodeIndex, cv::Point2d place) {
        ForEachCell([&](cv::Point cell, cv::Point2d center) {
            const cv::Point2d way = (center - place) / cellSize;
            float& value = nodeMaps.ptr<float>(cell.y, cell.x)[nodeIndex];
            // The maximum keeps the peaks of several players apart where a sum would raise the
            // cells between them.
            value = std::max(value, float(std::exp(-0.5 * way.dot(way))));
        });
    }

    void AddLimb(int limbIndex, cv::Point2d from, cv::Point2d to) {
        const cv::Point2d way = to - from;
        const double length = cv::norm(way);
        // A limb without length has no direction, and the divisions below would fail.
        if (length == 0)
            return;
        ForEachCell([&](cv::Point cell, cv::Point2d center) {
            // The share of the way at which the limb comes nearest to the cell, held within its
            // two ends.
            const double along = std::clamp((center - from).dot(way) / (length * length), 0.0, 1.0);
            // Cells up to 9.6 pixels from the limb belong to it.
            if (cv::norm(center - from - way * along) > 1.2 * cellSize)
                return;
            // Where limbs of the same index overlap, the one added last wins.
            float* values = pafMaps.ptr<float>(cell.y, cell.x) + 2 * limbIndex;
            values[0] = float(way.x / length);
            values[1] = float(way.y / length);
        });
    }

private:
    // Gives centers in pixels: cell (0, 0) has (4, 4). Both maps need the same rows and columns,
    // as only nodeMaps is asked.
    template <class Visit> void ForEachCell(Visit visit) {
        for (int y = 0; y < nodeMaps.rows; ++y)
            for (int x = 0; x < nodeMaps.cols; ++x)
                visit(cv::Point(x, y), cv::Point2d(x + 0.5, y + 0.5) * cellSize);
    }
};

// Sees whatever the test has put into the maps.
class TestPoseNetwork : public Network {
public:
    explicit TestPoseNetwork(const TestPoseMaps& maps) : maps_(maps) {}

    // For all networks that are made from now on. The maps have to stay.
    static void Install(const TestPoseMaps& maps) {
        ReplaceNetworkMaker([&maps](std::vector<std::uint8_t>, const NetworkOptions&) {
            return std::make_unique<TestPoseNetwork>(maps);
        });
    }

    const std::vector<TensorDescription>& inputs() const override { return inputs_; }
    const std::vector<TensorDescription>& outputs() const override { return outputs_; }
    void SetInput(std::size_t, std::span<const float>) override {}
    void Run() override {}
    void ReadOutput(std::size_t index, std::span<float> values) const override {
        const cv::Mat& map = index == 0 ? maps_.nodeMaps : maps_.pafMaps;
        // Relies on maps without gaps between rows, and on a buffer no larger than the map: 18 x
        // 32 x 18 = 10368 numbers for the nodes.
        std::copy_n(map.ptr<float>(), values.size(), values.begin());
    }

private:
    const TestPoseMaps& maps_;
    std::vector<TensorDescription> inputs_ {{"picture", TensorType::Float32, {1, 144, 256, 3}}};
    std::vector<TensorDescription> outputs_ {
        {"nodes", TensorType::Float32, {1, 18, 32, 18}}, {"limbs", TensorType::Float32, {1, 18, 32, 34}}};
};
