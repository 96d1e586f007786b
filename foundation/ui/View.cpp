/*
 * Implements what a screen does for itself while ViewManager opens and closes it: its fades, its
 * keyboard bindings and its state while leaving. BeginLeaving blocks input and hands out a token.
 * After the fade, EndLeaving clears that state, unless Return has done so first because the view
 * was opened again.
 */
#include "foundation/ui/View.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "engine/ui/interaction/FocusScope.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewManager.h"

static constexpr const char* exitTween = "exit";

void View::OnCreated() { SetupBindingsWithKeyboardController(); }

void View::SetupBindingsWithKeyboardController() {
    // Looked up once, so the controller has to be on the object before OnCreated runs.
    const Ref<KeyboardController> controller = object().Find<KeyboardController>();
    if (!controller)
        return;
    onViewVisible.Subscribe(*this, [controller] { controller->SetEnabled(true); });
    onViewHidden.Subscribe(*this, [controller] { controller->SetEnabled(false); });
}

void View::RegisterButtonToKeyboardController(SceneObject& button, int sortOrder) {
    const Ref<KeyboardController> controller = object().Find<KeyboardController>();
    const Ref<Selectable> selectable = button.Find<Selectable>();
    if (controller && selectable)
        controller->RegisterButton({selectable, sortOrder});
}

Canvas& View::canvas() const { return *object().Find<Canvas>(); }

GroupOpacity& View::canvasGroup() const {
    const Ref<GroupOpacity> group = object().Find<GroupOpacity>();
    return group ? *group : object().Add<GroupOpacity>();
}

Ref<ViewManager> View::GetParentViewManager() const {
    // Only the direct parent is asked, not the objects above it.
    return object().parent() ? object().parent()->Find<ViewManager>() : Ref<ViewManager>();
}

std::shared_ptr<Tween> View::GetTweenByName(std::string_view name) const { return FindTween(object(), name); }

// ---- Coming and going --------------------------------------------------------------------------------

// Screens come and go in a paused game, too.
static Task<void> Fade(GroupOpacity& group, float from, float to, TweenOptions options) {
    // Set before the animation exists, so that the view does not show its old alpha until the
    // first step.
    group.alpha = from;
    options.seconds = Look::screenFadeSeconds;
    options.clock = Clock::Unscaled;
    return Animate(PropertyOf(group, &GroupOpacity::alpha), to, std::move(options))->Finished();
}

Task<void> View::StartEnterTransition() { return Fade(canvasGroup(), 0, 1, {.easing = Easing::OutCubic}); }

Task<void> View::StartExitTransition() {
    // The id lets Return find this fade and stop it.
    return Fade(canvasGroup(), 1, 0, {.easing = Easing::InCubic, .id = exitTween});
}

CancellationToken View::BeginLeaving() {
    // The transparent panel covers the view and keeps taps from its elements. One that is still
    // there is used again.
    if (!shield_)
        shield_ = AddPanel(*this, {.color = transparent, .cornerRadius = 0, .name = "Shield"}).object();
    if (const Ref<KeyboardController> controller = object().Find<KeyboardController>())
        controller->SetEnabled(false);
    if (const Ref<FocusScope> focus = object().Find<FocusScope>())
        focus->SetEnabled(false);
    // Replacing an earlier lifetime ends its token, so an exit that still waits with that one
    // leaves the view alone.
    return leaving_.emplace();
}

void View::EndLeaving() {
    leaving_.reset();
    if (shield_)
        shield_->Destroy();
}

void View::Return() {
    if (const Ref<FocusScope> focus = object().Find<FocusScope>())
        focus->SetEnabled(true);
    // A view that was not leaving has no shield or exit fade to undo, and keeps its alpha.
    if (!leaving_)
        return;
    EndLeaving(); // first: who waits for the fade goes on at once
    if (const std::shared_ptr<Tween> fade = GetTweenByName(exitTween))
        fade->Kill();
    // The stopped fade may have left any value between 1 and 0, which would stay if the view is
    // opened without an animation.
    canvasGroup().alpha = 1;
}
