/*
 * Turns the raw maps of a detection network into a short list of boxes in image pixels. Decode
 * walks over each grid, drops unsure entries, places the others around their anchors, names their
 * classes and finally thins out those that overlap. AnchorSizes has to give the sizes in the order
 * in which the anchors lie in the map columns.
 */
#include "pose/ball/SSDDecoder.h"

#include "pose/common/BasicUtils.h"

#include <opencv2/core.hpp>

std::vector<SSDPrediction> SSDDecoder::Decode(std::span<const cv::Mat> outputMaps) const {
    std::vector<SSDPrediction> predictions;
    for (std::size_t level = 0; level < outputMaps.size() / 3; ++level) {
        const cv::Mat& scores = outputMaps[3 * level];
        const cv::Mat& classes = outputMaps[3 * level + 1];
        const cv::Mat& boxes = outputMaps[3 * level + 2];
        const std::vector<cv::Size2d> anchors = AnchorSizes(level);
        const int boxesPerCell = int(anchors.size());
        // The anchors of a cell lie side by side: with 2 of them, map column 3 is anchor 1 of cell
        // 1, whose centre is at 24 if 4 cells span 64 pixels.
        const int gridColumns = scores.cols / boxesPerCell;
        for (int column = 0; column < gridColumns * boxesPerCell; ++column) {
            for (int row = 0; row < scores.rows; ++row) {
                const double score = *scores.ptr<float>(row, column);
                if (score < settings_.confidenceThreshold)
                    continue;
                const cv::Point2d center(
                    (column / boxesPerCell + 0.5) * settings_.imageSize.width / gridColumns,
                    (row + 0.5) * settings_.imageSize.height / scores.rows);
                const cv::Rect2d box =
                    BoxOf(boxes.ptr<float>(row, column), center, anchors[column % boxesPerCell]);
                // Only the upper left corner is tested, so a box may reach out on the right or
                // below.
                if (box.x >= 0 && box.x <= settings_.imageSize.width && box.y >= 0
                    && box.y <= settings_.imageSize.height)
                    predictions.push_back({ClassOf(classes.ptr<float>(row, column)), score, box});
            }
        }
    }
    // Classes are not told apart here: a box can push out one of another class.
    return GreedyNonMaxSuppression(std::move(predictions), settings_.iouThreshold);
}

std::vector<cv::Size2d> SSDDecoder::AnchorSizes(std::size_t level) const {
    const double side = std::min(settings_.imageSize.width, settings_.imageSize.height);
    const double scale = settings_.scales.at(level);
    std::vector<cv::Size2d> sizes;
    for (const double ratio : settings_.aspectRatios) {
        // The square roots keep the area the same: ratio 4 is twice as wide and half as high as
        // ratio 1.
        sizes.emplace_back(side * scale * std::sqrt(ratio), side * scale / std::sqrt(ratio));
        if (ratio == 1 && settings_.twoBoxesForAR1) {
            // Needs the scale after this one, or at() throws; 0.25 and 1 give 0.5.
            const double between = side * std::sqrt(scale * settings_.scales.at(level + 1));
            sizes.emplace_back(between, between);
        }
    }
    return sizes;
}

// The last one whose value is negative.
const std::string& SSDDecoder::ClassOf(const float* values) const {
    std::size_t index = 0;
    for (std::size_t i = 0; i < settings_.classLabels.size(); ++i)
        if (values[i] < 0)
            index = i;
    return settings_.classLabels[index];
}

cv::Rect2d SSDDecoder::BoxOf(const float* values, cv::Point2d center, cv::Size2d anchor) const {
    const auto& variances = settings_.variances;
    // Offsets are shares of the anchor and sizes are logarithms: with variance 0.2, a value of 5
    // moves the box by one anchor width.
    return BasicUtils::CreateRect({center.x + variances[0] * values[0] * anchor.width,
                                      center.y + variances[1] * values[1] * anchor.height},
        {anchor.width * std::exp(variances[2] * values[2]),
            anchor.height * std::exp(variances[3] * values[3])});
}

std::vector<SSDPrediction> SSDDecoder::GreedyNonMaxSuppression(
    std::vector<SSDPrediction> predictions, double iouThreshold) {
    std::stable_sort(predictions.begin(), predictions.end(),
        [](const SSDPrediction& a, const SSDPrediction& b) { return a.score > b.score; });
    std::vector<SSDPrediction> kept;
    for (SSDPrediction& prediction : predictions) {
        // Compares with kept boxes only; one that was dropped covers nothing.
        const bool isCovered = std::any_of(kept.begin(), kept.end(),
            [&](const SSDPrediction& better) { return Iou(better.rect, prediction.rect) > iouThreshold; });
        if (!isCovered)
            kept.push_back(std::move(prediction));
    }
    return kept;
}

double SSDDecoder::Iou(const cv::Rect2d& a, const cv::Rect2d& b) {
    const double shared = (a & b).area();
    // The test for 0 also keeps two empty boxes from dividing 0 by 0.
    return shared == 0 ? 0 : shared / (a.area() + b.area() - shared);
}
