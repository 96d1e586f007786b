/*
 * Keeps the choice of pose model and processor as indexes into fixed lists. The setters either
 * step to the next entry or look one up, and the getters read the entry at the index.
 */
#include "pose/detector/PoseDetectionConfig.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "pose/networks/MlProcessorUtils.h"

using MlProcessorUtils::processorTypes;

// The configuration belongs to a service of the current world, and callers share its ownership, so
// it stays valid for those who still hold it.
std::shared_ptr<PoseDetectionConfig> PoseDetectionConfig::Shared() {
    struct Holder {
        std::shared_ptr<PoseDetectionConfig> config = std::make_shared<PoseDetectionConfig>();
    };
    return World::Current().services.Get<Holder>().config;
}

std::array<cv::Size, 3> PoseDetectionConfig::GetSizeOptions(int scaleLevel) {
    // Whole numbers throughout: level 144 gives 256 x 144, 144 x 256 and 192 x 144, and level 288
    // gives twice that.
    const int wide = 16 * scaleLevel / 9;
    return {
        cv::Size(wide, scaleLevel), cv::Size(scaleLevel, wide), cv::Size(12 * scaleLevel / 9, scaleLevel)};
}

std::string PoseDetectionConfig::CurrentPoseModelName() const {
    return std::string(poseModelNames.at(poseModelIndex));
}

void PoseDetectionConfig::SetDefaultModelToNext() {
    poseModelIndex = (poseModelIndex + 1) % int(poseModelNames.size());
}

void PoseDetectionConfig::SetDefaultModel(std::string_view modelName) {
    const auto found = std::find(poseModelNames.begin(), poseModelNames.end(), modelName);
    // An unknown name is logged and leaves the previous model in place.
    if (found == poseModelNames.end())
        return Log(LogLevel::Error, "Model not found: " + std::string(modelName));
    poseModelIndex = int(found - poseModelNames.begin());
}

void PoseDetectionConfig::SetDefaultProcessorType(ProcessorType processorType) {
    const auto found = std::find(processorTypes.begin(), processorTypes.end(), processorType);
    if (found == processorTypes.end())
        return Log(LogLevel::Error,
            "processorType not found: " + MlProcessorUtils::ProcessorTypeString(processorType));
    processorIndex = int(found - processorTypes.begin());
}
