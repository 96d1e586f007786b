#include "engine/scene/RunningComponents.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"

void RunningComponents::Add(Component& component) {
    if (!std::exchange(component.isListed_, true))
        newComponents_.push_back(&component);
}

void RunningComponents::StartNew() {
    for (std::size_t i = 0; i < newComponents_.size(); ++i) // more may come meanwhile
        Start(*newComponents_[i]);
    newComponents_.clear();
}

void RunningComponents::Start(Component& component) {
    if (!component.isRunning_ || component.IsMarkedAsDestroyed()) {
        component.isListed_ = false;
        return;
    }
    if (component.frameHandlers_.physicsStep)
        withPhysicsStep_.push_back(&component);
    if (component.frameHandlers_.frame)
        withFrame_.push_back(&component);
    if (component.frameHandlers_.lateFrame)
        withLateFrame_.push_back(&component);
    if (!std::exchange(component.wasStarted_, true))
        RunGuarded([&] { component.OnStart(); });
}

void RunningComponents::CallPhysicsStep() {
    StartNew();
    for (Component* component : withPhysicsStep_)
        if (component->isRunning_)
            RunGuarded([=] { component->OnPhysicsStep(); });
}

void RunningComponents::CallFrame() {
    StartNew();
    for (Component* component : withFrame_)
        if (component->isRunning_)
            RunGuarded([=] { component->OnFrame(); });
}

void RunningComponents::CallLateFrame() {
    StartNew();
    for (Component* component : withLateFrame_)
        if (component->isRunning_)
            RunGuarded([=] { component->OnLateFrame(); });
}

void RunningComponents::RemoveStopped() {
    if (!std::exchange(hasStopped_, false))
        return;
    for (std::vector<Component*>* list : {&newComponents_, &withPhysicsStep_, &withFrame_, &withLateFrame_})
        std::erase_if(*list, [](Component* component) {
            component->isListed_ &= component->isRunning_;
            return !component->isRunning_;
        });
}
