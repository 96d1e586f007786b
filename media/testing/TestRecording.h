/*
 * Sets up a small scene whose picture is easy to check, for tests that record or play video. The
 * constructor places the camera and two coloured boxes; Play then runs the world at 60 frames a
 * second, Wait runs it until a task ends, and Open gives a paused player for a finished video.
 */
#pragma once

#include "engine/audio/AudioListener.h"
#include "engine/render/Camera.h"
#include "engine/render/components/ShapeRenderer.h"
#include "engine/testing/TestWorld.h"
#include "engine/video/VideoPlayer.h"

// A world with a scene that can be recorded: a red half above a blue one.
class TestRecording : public TestWorld {
public:
    // The camera member is initialised before this body runs. The boxes are 1 high with centres at
    // 1.5 and 0.5, so they meet at y = 1, the height of the camera.
    TestRecording() {
        camera.transform().SetPosition({0, 1, -10});
        camera.object().Add<AudioListener>();
        AddBox(1.5f, {1, 0, 0, 1});
        AddBox(0.5f, {0, 0, 1, 1});
    }

    Camera& camera = ActiveScene().Add("Camera").Add<Camera>();

    void Play(float seconds) {
        // Rounded to whole frames: 0.33 seconds would be 19.8 frames and become 20.
        for (int frame = 0; frame < int(std::lround(seconds * 60)); ++frame)
            Step(1 / 60.0f);
    }

    template <class T> T Wait(const Task<T>& task) {
        // StepUntil may give up before the task has ended, so it is called again until it has.
        while (task.IsRunning()) // as long as encoders or a backend take
            StepUntil([&] { return !task.IsRunning(); });
        return task.result();
    }

    VideoPlayer& Open(const std::filesystem::path& video) {
        VideoPlayer& player = ActiveScene().Add("Video").Add<VideoPlayer>();
        player.Open(video, VideoStart::Paused);
        StepUntil([&] { return player.IsPrepared(); });
        return player;
    }

private:
    static void AddBox(float y, Color color) {
        SceneObject& object = ActiveScene().Add("Box");
        object.transform().SetPosition({0, y, 0});
        object.Add<ShapeRenderer>([&](ShapeRenderer& box) {
            box.size = {4, 1};
            box.look.color = color;
        });
    }
};
