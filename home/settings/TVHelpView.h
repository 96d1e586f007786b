#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

class Label;
class UIImage;

struct TVHelpViewModel {
    AsyncMessageBroker<> onTapClose;
    AsyncMessageBroker<> onTapViewProducts;
};

// Says how the picture gets onto a television: by a cable, or by mirroring the screen.
class TVHelpView : public View {
public:
    // Set by the template
    Ref<Label> cableLabel;
    Ref<Label> mirrorLabel;
    std::vector<Ref<UIImage>> deviceImages; // show the kind of device that this is

    std::shared_ptr<TVHelpViewModel> viewModel;

    static Template<TVHelpView> StandardTemplate();

    void OnTapCloseButton() { viewModel->onTapClose.Publish(); }
    void OnTapViewProductsButton();
    void OnTapLearnMore();

protected:
    void OnStart() override;
};
