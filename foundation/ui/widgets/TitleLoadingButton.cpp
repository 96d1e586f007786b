/*
 * Swaps a button's content for a loading indicator and back, by opacity for the content and by
 * activity for the indicator. Being disabled is a separate state, so a button can be both.
 */
#include "foundation/ui/widgets/TitleLoadingButton.h"

#include "engine/ui/GroupOpacity.h"
#include "foundation/ui/widgets/LoadingIndicator.h"

// What is hidden keeps its place, so that the button stays as large as it is.
static void Show(SceneObject& object, bool isShown) {
    const Ref<GroupOpacity> group = object.Find<GroupOpacity>();
    (group ? *group : object.Add<GroupOpacity>()).alpha = isShown ? 1 : 0;
}

void TitleLoadingButton::SetLoading(bool isLoading) {
    loading_ = isLoading;
    // The state is noted before this, so loading() is right even without an indicator.
    if (!loadingIndicator)
        return;
    for (const std::unique_ptr<SceneObject>& content : button->object().children())
        if (Ref(*content) != loadingIndicator)
            Show(*content, !isLoading);
    loadingIndicator->SetActive(isLoading);
}

void TitleLoadingButton::SetDisabled(bool isDisabled) {
    button->isInteractable = !isDisabled;
    button->disabledOpacity = 0.5f;
}

TitleLoadingButton& AddTitleLoadingButton(ElementParent parent, const ButtonOptions& options) {
    Button& button = AddButton(parent, options);
    SceneObject& indicator = AddGroup(button, {.name = "Indicator"}).object();
    // Keeps the indicator out of the button's layout, so that it adds nothing to its size.
    indicator.Add<LayoutElement>().isIgnored = true;
    // SetLoading switches the indicator on when it is needed, so there is nothing to wait for.
    AddLoadingIndicator(indicator, {.size = Look::signSize, .color = button.label->color, .delay = 0});
    return button.object().Add<TitleLoadingButton>([&](TitleLoadingButton& added) {
        added.button = button;
        added.loadingIndicator = indicator;
        // Needs both references above, and gives the title its GroupOpacity from the beginning.
        added.SetLoading(false);
    });
}
