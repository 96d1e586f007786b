#include "engine/render/FramePacing.h"

#include <gmock/gmock.h>

#include <cmath>
#include <vector>

namespace {

struct TestDisplay {
    double refreshRate;
    float toldRate; // the system rounds it
    bool makesProgramWait;
};

// For how many refreshes each picture stays, some time after a frame that took long.
std::vector<int> StaysOn(const TestDisplay& display) {
    constexpr int frameCount = 500, longFrame = 150, firstCounted = 300;
    const int refreshes = RefreshesPerPicture(display.toldRate, 60);
    FramePacer pacer;
    std::vector<int> stays;
    double now = 0, shownAt = 0; // the latter in refreshes
    for (int frame = 0; frame < frameCount; ++frame) {
        now += frame == longFrame ? 0.1 : 0.003;
        double next = std::ceil(now * display.refreshRate);
        if (display.makesProgramWait) {
            next = std::max(next, shownAt + refreshes);
            now = std::max(now, shownAt / display.refreshRate); // one picture may wait, too
        }
        if (frame >= firstCounted)
            stays.push_back(int(next - shownAt));
        shownAt = next;
        now = pacer.NextFrame(now, refreshes / display.toldRate);
    }
    return stays;
}

} // namespace

TEST(FramePacing, EachPictureStaysAsLongAsTheOthers) {
    const struct {
        TestDisplay display;
        int refreshes;
    } cases[] {
        {{50, 50, true}, 1},
        {{59.94, 60, true}, 1},
        {{59.94, 59, true}, 1},
        {{75, 75, true}, 1},
        {{120, 120, true}, 2},
        {{143.9, 144, true}, 2},
        {{240, 240, true}, 4},
        {{60, 60, false}, 1},
        {{144, 144, false}, 2},
    };
    for (const auto& [display, refreshes] : cases)
        EXPECT_THAT(StaysOn(display), testing::Each(refreshes))
            << display.refreshRate << (display.makesProgramWait ? "" : ", without waiting");
}
