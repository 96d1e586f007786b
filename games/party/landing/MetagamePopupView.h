#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "games/party/landing/BaseMetaGameDetailsView.h"

class Label;

namespace Bomblin::Landing {

// Says what a metagame is, and how long it takes.
class MetagamePopupView : public BaseMetaGameDetailsView {
public:
    // Set by the template
    Ref<Label> titleLabel; // may be missing
    Ref<Label> playerAndDurationLabel;
    Ref<Label> introLabel;

    static Template<BaseMetaGameDetailsView> StandardTemplate();

protected:
    void OnStart() override;
};

} // namespace Bomblin::Landing
