#pragma once

#include <opencv2/core/mat.hpp>

// A map of many channels as it would look at a larger size. Only what is asked for is computed: a body
// takes up little of the maps, and enlarging all of them would take longer than everything else around the
// network. The values are those of cv::resize.
class EnlargedMap {
public:
    EnlargedMap() = default;
    EnlargedMap(const cv::Mat& map, cv::Size size) { Set(map, size); }

    void Set(const cv::Mat& map, cv::Size size);

    cv::Size size() const { return size_; }
    double ratio() const { return 1 / scale_.x; } // pixels for each cell

    // Two channels that belong together, between the nearest cells.
    cv::Point2f ReadVector(int x, int y, int firstChannel) const;

    // One channel of an area, as a smooth surface. It lasts until the next call.
    const cv::Mat1f& ReadArea(int channel, const cv::Rect& area);

private:
    cv::Mat map_;
    cv::Size size_;
    cv::Point2d scale_; // cells for each pixel
    cv::Mat1f wideRows_;
    cv::Mat1f values_;
};
