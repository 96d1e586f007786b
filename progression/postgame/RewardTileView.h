#pragma once

#include "engine/async/ReactiveProperty.h"
#include "engine/scene/SceneObject.h"
#include "foundation/ui/ViewModel.h"
#include "progression/landing/ModPictureLoader.h"
#include "progression/rewards/RewardItem.h"

class Label;
class Mod;
class UIImage;

namespace RewardSystem {

class RewardTileViewModel : public ViewModel {
public:
    ReactiveProperty<std::shared_ptr<RewardItem>> rewardItem;
};

// The card of one prize. It shows the counts after the prize was given.
class RewardTileView : public Component {
public:
    // Set by the template
    Ref<Label> title;
    Ref<UIImage> tileImage;
    Ref<Label> progressLabel;
    Ref<Label> gameLabel;       // whose mod it is; may be missing
    bool showsModImage = false; // in place of the template's

    void SetModel(std::shared_ptr<RewardTileViewModel> model);

    // Empty for anything but a mod.
    static std::string GetTitle(const RewardItem* item);    // "+2"
    static std::string GetProgress(const RewardItem* item); // name, kind and progress, in three lines

private:
    void ShowMod(const Mod& mod);

    std::shared_ptr<RewardTileViewModel> model_;
    Lifetime binding_;
    ModPictureLoader imageLoader_ {"reward"};
};

} // namespace RewardSystem
