#pragma once

#include "engine/testing/TestWorld.h"

#include <gmock/gmock.h>

// For the end of a test: a machine that only tests has no videos, but nothing else may have gone wrong.
inline void ExpectNoErrorButMissingVideos(LogRecorder& log) {
    for (const std::string& error : log.TakeErrors())
        EXPECT_THAT(error,
            testing::ContainsRegex("mp4 cannot be played|Failed load video|Failed to download|get video path|"
                                   "no asset ./videos"));
}
