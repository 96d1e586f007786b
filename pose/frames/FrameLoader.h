#pragma once

#include <opencv2/core/mat.hpp>

class ConfigurableInt;
class Image;

// Makes the frames for the detectors out of larger pictures: the middle part of the wanted shape, smaller,
// turned and mirrored as need be. A frame lasts until the next one is made.
class FrameLoader {
public:
    struct Settings {
        cv::Size targetSize;
        bool shouldMirrorFrame = false;
        bool shouldUnSideDownFrame = false;
        std::shared_ptr<const ConfigurableInt> extraRotation; // in degrees; may be none
    };

    explicit FrameLoader(Settings settings) : settings_(std::move(settings)) {}

    const cv::Mat& LoadProcessFrame(const Image& picture);

    // Quarter turns are clockwise; other angles count as none.
    static void EditProcessFrame(const cv::Mat& rawFrame, cv::Mat& outputFrame, cv::Size targetSize,
        bool shouldMirror, bool shouldTurnUpsideDown, int rotationAngle);

    // The largest part that has this height for each width; the other is that part in the middle.
    static cv::Size2d AspectFillSize(double ratio, cv::Size2d inputSize);
    static cv::Rect AspectFillRoi(double ratio, cv::Size inputSize);

private:
    Settings settings_;
    cv::Mat outputFrame_;
};
