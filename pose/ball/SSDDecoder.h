#pragma once

#include <opencv2/core/types.hpp>

#include <span>
#include <string>
#include <vector>

namespace cv {
class Mat;
}

struct SSDPrediction {
    std::string clazz;
    double score = 0;
    cv::Rect2d rect; // in pixels of the network's picture
};

// Reads boxes out of a network that looks for things at fixed places, the anchors: grids of several
// fineness, with one or two anchors in each cell.
class SSDDecoder {
public:
    struct Settings {
        cv::Size2d imageSize;
        std::vector<std::string> classLabels;
        std::vector<double> scales; // of each grid's anchors, as shares of the image; one more than grids
        std::vector<double> aspectRatios;
        bool twoBoxesForAR1 = false; // a second square, between this grid's size and the next
        std::array<double, 4> variances {1, 1, 1, 1}; // of x, y, width and height
        double confidenceThreshold = 0;
        double iouThreshold = 0;
    };

    static constexpr int kBoxesMapChannelNumber = 4;

    explicit SSDDecoder(Settings settings) : settings_(std::move(settings)) {}

    // Three maps for each grid: scores, classes, boxes. The surest comes first.
    std::vector<SSDPrediction> Decode(std::span<const cv::Mat> outputMaps) const;

    // Of those that overlap, the surest stays.
    static std::vector<SSDPrediction> GreedyNonMaxSuppression(
        std::vector<SSDPrediction> predictions, double iouThreshold);
    static double Iou(const cv::Rect2d& a, const cv::Rect2d& b);

private:
    std::vector<cv::Size2d> AnchorSizes(std::size_t level) const;
    const std::string& ClassOf(const float* values) const;
    cv::Rect2d BoxOf(const float* values, cv::Point2d center, cv::Size2d anchor) const;

    Settings settings_;
};
