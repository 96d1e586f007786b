/*
 * Declares a frame provider that takes its pictures from a video player and passes them through a
 * FrameLoader of its own.
 */
#pragma once

#include "pose/common/BenchmarkTimer.h"
#include "pose/frames/FrameLoader.h"
#include "pose/frames/FrameProvider.h"

class ConfigurableInt;
class FrameProviderConfig;
class VideoPlayer;

// The pictures of a video, for tests and demonstrations.
class VideoFrameProvider : public FrameProvider {
public:
    // If null, the default size of a new FrameProviderConfig is used.
    std::shared_ptr<const FrameProviderConfig> frameProviderConfig;
    Ref<VideoPlayer> videoPlayer;
    std::shared_ptr<const ConfigurableInt> frameLoaderExtraRotation; // degrees

    bool HasVideo() const;

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    // Empty until OnStart, when the settings that it is made from are read.
    std::optional<FrameLoader> frameLoader_;
    std::optional<BenchmarkTimer> benchmarkTimer_;
};
