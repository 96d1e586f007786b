#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

struct PrivacyViewModel {
    AsyncMessageBroker<> onTapNext;
};

// Says in a few words what becomes of pictures, videos and scores.
class PrivacyView : public View {
public:
    std::shared_ptr<PrivacyViewModel> model;

    static Template<PrivacyView> StandardTemplate();

    void OnTapNext() { model->onTapNext.Publish(); }

    bool OnBackPressed() override { return false; }
};
