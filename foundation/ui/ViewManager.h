#pragma once

#include "engine/core/Names.h"
#include "engine/scene/Template.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/ui/View.h"

#include <any>
#include <vector>

class ActivityBase;
class AlertDialogView;
class AlertDialogViewModel;
class DeviceCompatibilityChecker;
class HeroView;
class SceneTransitionView;
enum class DeviceCompatibilityLevel;

enum class Animated { No, Yes };
enum class ActivateViewBelow { No, Yes };

// Keeps the open screens of a scene on a stack, as children of its object: the last one is in front and
// answers the back key. Every scene derives its own manager from this one, with an operation for each screen:
//
//     Task<void> HomeManager::OpenSettings() {
//         SettingsView& view = GetTemplate<SettingsView>().Instantiate(object());
//         view.SetModel(std::make_shared<SettingsViewModel>());
//         view.model()->onTapBack.Subscribe(*this, [this, view = Ref(view)] { Forget(CloseView(view)); });
//         co_await OpenView(view);
//     }
//
// The stack has changed when a call returns, although fades may still run. Whoever awaits an opening goes on
// after the fade; nobody waits for that of a closed view.
class ViewManager : public Component {
public:
    ViewManager();

    // Set by the scene
    std::vector<std::any> templates; // a Template<...> for each of its screens
    Template<HeroView> heroLayerTemplate;
    Template<AlertDialogView> alertDialogTemplate; // the usual dialog, if the scene says no other
    int baseSortingOrder = 0;                      // of the lowest view's canvas

    std::vector<Ref<View>> viewStack; // a view that stands in the scene already may be put here as it is
    AsyncMessageBroker<> allViewsAreClosed; // may come several times

    const Ref<View>& topView() const; // throws if there is none

    Task<void> OpenView(Ref<View> view, Animated animated = Animated::Yes);

    // Only the front one can be closed; the hero layer below it goes, too.
    Task<void> CloseView(Ref<View> view, Animated animated = Animated::Yes,
        ActivateViewBelow activateViewBelow = ActivateViewBelow::Yes);
    Task<void> CloseTopView(Animated animated, ActivateViewBelow activateViewBelow);
    Task<void> CloseAllViews(Animated animated);
    Task<void> PopToRootView(Animated animated);
    Task<void> CloseViewsAbove(Ref<View> view, Animated animated); // and waits for their fades
    Task<void> HandleViewExit(Ref<View> view, Animated animated);

    Task<Ref<View>> AddHeroLayer();

    // While a game loads. Empty if such a view is in front already.
    Task<Ref<SceneTransitionView>> PushGamePlayTransitionView(
        Template<SceneTransitionView> transition, float opacity);

    // Of several, the lowest one. Empty if there is none.
    template <class T> Ref<T> FindTopViewOfType() const {
        for (const Ref<View>& view : viewStack)
            if (T* found = dynamic_cast<T*>(&*view))
                return *found;
        return {};
    }

    template <class T> const Template<T>& GetTemplate() const {
        for (const std::any& candidate : templates)
            if (const auto* found = std::any_cast<Template<T>>(&candidate); found && *found)
                return *found;
        throw std::runtime_error("This scene has no template for " + std::string(TypeName<T>()));
    }

    static Ref<ViewManager> GetTopViewManager(); // the first one in the loaded scenes

    // To the clipboard, for developers who look into a session.
    static void CopySessionInfo(
        const ActivityBase& activity, const std::string& objectId, const std::string& localId);

    // --- Questions. They are answered by the model's buttons.

    Task<Ref<AlertDialogView>> OpenAlertDialog(std::shared_ptr<AlertDialogViewModel> model);

    // True if a warning was shown: then the game does not start. The simple one is shown once in a process.
    Task<bool> ShowOfflineWarningPromptIfNeeded(bool requireOnline);
    static bool ShouldShowOfflineWarningPrompt(bool requireOnline);
    Task<void> ShowOfflineWarningPrompt(bool requireOnline);

    // The same for a device that is too slow.
    Task<bool> ShowDeviceIncompatiblePromptIfNeeded(GameId gameId);
    static bool ShouldShowDeviceIncompatiblePrompt(
        DeviceCompatibilityLevel level, bool showedDeviceIncompatibleBlockingPrompt);
    Task<void> ShowDeviceIncompatiblePrompt(DeviceCompatibilityChecker checker, GameId gameId);

    Task<void> OpenCameraPermissionsAlert();

protected:
    void OnFrame() override; // the back key; to be called by derived ones

private:
    void SetUpperViewsActive(bool isActive);
};
