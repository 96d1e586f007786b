#pragma once

#include "pose/networks/ProcessorChoice.h"

#include <opencv2/core/types.hpp>

// Which pose network is used and what runs it. The speed check and the test tools change the shared one, and
// whoever is built afterwards uses it.
class PoseDetectionConfig : public ProcessorChoice {
public:
    static std::shared_ptr<PoseDetectionConfig> Shared();

    static constexpr std::array<std::string_view, 3> poseModelNames {
        "mnv1_fuse3_256p", "mnv1_a50_fuse3_256p", "mnv1_a50_fuse5_256p"}; // exact to fast

    int poseModelIndex = 0;
    int poseModelInputScaleLevel = 144; // the shorter side of the network's picture, in pixels

    static std::array<cv::Size, 3> GetSizeOptions(int scaleLevel);

    std::string CurrentPoseModelName() const;
    void SetDefaultModelToNext();
    void SetDefaultModel(std::string_view modelName);

    void SetDefaultProcessorType(ProcessorType processorType);
};
