#include "engine/ui/interaction/FocusScope.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"

void FocusScope::OnEnabled() {
    canvas_ = object().Find<Canvas>();
    Interface::Current().screens.emplace_back(*this);
    Interface::Current().FollowSelection();
}

void FocusScope::OnDisabled() {
    std::erase(Interface::Current().screens, Ref<FocusScope>(*this));
    Interface::Current().FollowSelection();
}

bool FocusScope::IsShown() const {
    return canvas_ && canvas_->IsEnabled() && object().IsActiveInScene() && !object().IsMarkedAsDestroyed();
}

Ref<FocusScope> FocusScope::Front() {
    Ref<FocusScope> front;
    for (const Ref<FocusScope>& screen : Interface::Current().screens)
        if (screen && screen->IsShown() && (!front || front->canvas_->IsBehind(*screen->canvas_)))
            front = screen;
    return front;
}

bool HasKeys(const Component& component) {
    return component.object().FindInParents<FocusScope>() == FocusScope::Front();
}
