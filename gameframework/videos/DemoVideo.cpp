/*
 * Wraps a demo scene so that a stretch of it is recorded as a video. The returned function builds
 * the demo, hides its words and adds a cutter, which switches the recording on after the start.
 */
#include "gameframework/videos/DemoVideo.h"

#include "engine/async/Waits.h"
#include "engine/ui/GroupOpacity.h"
#include "gameframework/videos/ScriptedVideo.h"

namespace {

// Counts real seconds, since a game may slow its own time down.
class DemoCutter : public ScriptedVideo {
public:
    DemoVideoCut cut;

private:
    Task<void> Play() override {
        // With a start of 3 and 8 seconds, recording begins at 3 and the story ends at 11.
        const double start = Now().realSeconds() + cut.start;
        co_await Until([start] { return Now().realSeconds() >= start; });
        isRecorded = true;
        co_await Until([end = start + cut.seconds] { return Now().realSeconds() >= end; });
    }
};

} // namespace

SceneObject::Fill DemoVideo(SceneObject::Fill buildDemo, DemoVideoCut cut) {
    return [buildDemo, cut](SceneObject& scene) {
        // Comes first, because the words are looked up in what it builds.
        buildDemo(scene);
        if (!cut.words.empty())
            scene.FindNamed(cut.words, Search::InactiveToo)->Add<GroupOpacity>().alpha = 0;
        SceneObject& object = scene.Add("Video");
        DemoCutter& cutter = object.Add<DemoCutter>();
        cutter.cut = cut;
        cutter.isRecorded = false;
    };
}
