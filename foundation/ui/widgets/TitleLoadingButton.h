#pragma once

#include "engine/ui/Elements.h"

// A button whose tap takes a while: until then it shows that something is going on, in place of its title.
class TitleLoadingButton : public Component {
public:
    // Set by the scene
    Ref<Button> button;
    Ref<SceneObject> loadingIndicator; // may be missing; then the title stays

    bool loading() const { return loading_; }
    void SetLoading(bool isLoading);

    bool disabled() const { return !button->isInteractable; }
    void SetDisabled(bool isDisabled);

private:
    bool loading_ = false;
};

TitleLoadingButton& AddTitleLoadingButton(ElementParent parent, const ButtonOptions& options);
