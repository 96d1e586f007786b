#pragma once

#include "engine/scene/Ref.h"
#include "engine/scene/Template.h"
#include "foundation/common/AsyncMessageBroker.h"
#include "foundation/ui/View.h"
#include "games/party/landing/PartyMetaGameTile.h"
#include "games/rhythm/carousel/GallerySelectionManager.h"

#include <functional>
#include <map>
#include <vector>

class Button;
class Label;

namespace Bomblin::Landing {

// The carousel of metagames.
class MetaGameListView : public View {
public:
    // Set by the template
    Ref<Rhythm::GallerySelectionManager> manager;
    Ref<Button> backButton;
    Ref<Label> introLabel;

    // Each of these fills the tile of one card.
    using FillTile = std::function<void(PartyMetaGameTile&)>;
    static Template<MetaGameListView> StandardTemplate(std::vector<FillTile> tiles);

    AsyncMessageBroker<> onTapBack;
    AsyncMessageBroker<Ref<PartyMetaGameTile>> onTapTile;

    void OnTapBack() { onTapBack.Publish(); }
    void OnTapStartButton(); // for the tile in the middle
    void ToggleUIElements(); // hides the back button, or shows it again
    void UpdateGalleryInteractionStatus(bool isInteractable);
    Ref<PartyMetaGameTile> GetTileAndCache(int index);

    bool OnBackPressed() override { return isInteractable_; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void HandleQuickItemIndex(int oldIndex, int newIndex);
    void HandleSelectedItem(int index, bool isCenter);

    std::map<int, Ref<PartyMetaGameTile>> tileMappings_;
    bool isHidden_ = false;
    bool isInteractable_ = true;
};

} // namespace Bomblin::Landing
