#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <memory>
#include <optional>
#include <string_view>

class Canvas;
class GroupOpacity;
class Tween;
class ViewManager;

// A screen: a component on an object with a canvas of its own, below the manager that opens it.
// ViewTemplate.h shows how one is made.
class View : public Component {
public:
    // Set by the template
    bool destroyWhenClosed = true; // else it can be opened again
    bool disableViewsUnderneath = false;

    AsyncMessageBroker<> onViewVisible; // it has become the front one
    AsyncMessageBroker<> onViewHidden;  // another one was opened above it

    Canvas& canvas() const;
    GroupOpacity& canvasGroup() const; // what the fades act on

    Ref<ViewManager> GetParentViewManager() const;                      // none if the view stands elsewhere
    std::shared_ptr<Tween> GetTweenByName(std::string_view name) const; // may find none

    // With the KeyboardController on the view's object, if it has one.
    void RegisterButtonToKeyboardController(SceneObject& button, int sortOrder);

    // Whether the back key may close the view. One that has its own use for the key returns false.
    virtual bool OnBackPressed() { return true; }

    virtual Task<void> StartEnterTransition();
    virtual Task<void> StartExitTransition();

protected:
    void OnCreated() override; // to be called by derived ones
    virtual void SetupBindingsWithKeyboardController();

private:
    friend class ViewManager;

    // Between its close and its end, a view is still to be seen, but takes no input: a second tap would mean
    // nothing any more. The token ends when the view is opened again meanwhile.
    CancellationToken BeginLeaving();
    void EndLeaving();
    void Return();

    std::optional<Lifetime> leaving_;
    Ref<SceneObject> shield_;
};
