#pragma once

#include "engine/async/Event.h"
#include "engine/async/Task.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/UIRectangle.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/menu/CreditsAnimationController.h"
#include "games/rhythm/ui/BusyFlag.h"
#include "games/rhythm/ui/PageController.h"

#include <string>
#include <vector>

namespace Rhythm {

struct CreditsConfigSection {
    std::string title;
    std::vector<std::string> lines;
};

struct CreditsConfig {
    std::vector<CreditsConfigSection> sections;
};

// Says who made what, in a list that is built once.
class CreditsPageController : public PageController {
public:
    // Set by the scene
    Ref<CreditsAnimationController> creditsAnimationController;
    Ref<SceneObject> creditsContentContainer;
    Template<UIRectangle> spacingTemplate;
    Template<Label> titleTemplate;
    Template<Label> paragraphTemplate;
    Ref<Button> backButton;
    CreditsConfig creditsConfig;

    Event<> BackButtonClicked;

    // Each is dropped while one of them runs.
    Task<void> Present(bool instantly);
    Task<void> Dismiss(bool instantly);

protected:
    void OnStart() override;

private:
    void GenerateContent();
    void AddSpacing(float height);

    BusyFlag transition_;
};

} // namespace Rhythm
