#pragma once

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"

#include <gmock/gmock.h>

// A screen that a person uses: with pointer, fingers, keys and remote. Buttons note their taps.
class InterfaceTest : public testing::Test {
protected:
    using Texts = std::vector<std::string>;

    Button& AddNotedButton(ElementParent parent, const std::string& name, const Place& place = Center()) {
        return AddButton(
            parent, {.label = name, .place = place, .onClick = [this, name] { log.push_back(name); }});
    }

    Texts TakeLog() { return std::exchange(log, {}); }

    Texts log;
    TestWorld world;
    TestInput input;
    Canvas& screen = AddScreen(ActiveScene());
};
