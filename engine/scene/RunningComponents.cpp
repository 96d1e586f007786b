#include "engine/scene/RunningComponents.h"

#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

void RunningComponents::Add(Component& component) {
    component.place_ = components_.size();
    components_.push_back(&component);
}

void RunningComponents::Remove(Component& component) {
    components_[component.place_] = nullptr;
    hasGaps_ = true;
}

void RunningComponents::StartNew() {
    while (startedCount_ < components_.size()) {
        Component* component = components_[startedCount_++];
        if (!component || component->wasStarted_ || component->object().IsMarkedAsDestroyed())
            continue;
        component->wasStarted_ = true;
        RunGuarded([component] { component->OnStart(); });
    }
}

void RunningComponents::CallAll(void (Component::*handler)()) {
    StartNew();
    for (std::size_t i = 0; i < startedCount_; ++i)
        if (Component* component = components_[i]; component && component->wasStarted_)
            RunGuarded([=] { (component->*handler)(); });
}

void RunningComponents::CloseGaps() {
    if (!hasGaps_)
        return;
    hasGaps_ = false;
    std::erase(components_, nullptr);
    for (std::size_t i = 0; i < components_.size(); ++i)
        components_[i]->place_ = i;
    startedCount_ = 0; // the next round passes over those that have started
}
