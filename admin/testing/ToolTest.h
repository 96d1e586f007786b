#pragma once

#include "admin/AdminScenes.h"
#include "backend/OwnBackend.h"
#include "home/testing/HomeSceneTest.h"

// The tools beside the home scene, and somebody who uses them.
class ToolTest : public HomeSceneTest {
protected:
    ToolTest() { RegisterAdminScenes(world.scenes); }

    void Load(const std::string& scene) {
        Forget(world.scenes.Load(scene, LoadMode::Single));
        Step(0.3f);
    }

    template <class T> static Ref<T> FindAny() { return World::Current().scenes.root().FindInChildren<T>(); }

    void Click(std::string_view name) { Click(*ActiveScene().FindNamed(name)); }
    void Click(SceneObject& element) {
        world.Step(0); // lays it out
        input.Tap(element);
    }
};
