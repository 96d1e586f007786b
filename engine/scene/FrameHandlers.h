#pragma once

#include "engine/scene/Component.h"

#include <type_traits>

// Tells by its type which of the handlers that run again and again a component overrides, so that a
// frame calls no empty ones. A class derived from the component may look at them: the type of
// `&Probe::OnFrame` names the class that declares it. What even that class may not see was overridden as
// a private member.
template <class T> class FrameHandlerProbe : T {
    using NotOverridden = void (Component::*)();

public:
    static constexpr FrameHandlers Find() {
        FrameHandlers handlers {.physicsStep = true, .frame = true, .lateFrame = true};
        if constexpr (requires { &FrameHandlerProbe::OnPhysicsStep; })
            handlers.physicsStep =
                !std::is_same_v<decltype(&FrameHandlerProbe::OnPhysicsStep), NotOverridden>;
        if constexpr (requires { &FrameHandlerProbe::OnFrame; })
            handlers.frame = !std::is_same_v<decltype(&FrameHandlerProbe::OnFrame), NotOverridden>;
        if constexpr (requires { &FrameHandlerProbe::OnLateFrame; })
            handlers.lateFrame = !std::is_same_v<decltype(&FrameHandlerProbe::OnLateFrame), NotOverridden>;
        return handlers;
    }
};

template <class T> constexpr FrameHandlers FindFrameHandlers() {
    if constexpr (std::is_final_v<T>)
        return {.physicsStep = true, .frame = true, .lateFrame = true};
    else
        return FrameHandlerProbe<T>::Find();
}
