/*
 * Shows the metagames as a carousel of cards and reports which one the player picks. The template
 * makes a gallery item and a tile for each fill function, and OnCreated then subscribes to the
 * gallery. Scrolling updates the instruction below the cards, while a click on the middle card or
 * the play button ends in HandleSelectedItem, which publishes the tile. One flag, isInteractable_,
 * gates picking, arrow keys and the answer to a back press while something else is on top.
 */
#include "games/party/landing/MetaGameListView.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/input/Keys.h"
#include "engine/render/text/Font.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "games/party/art/PartyFloor.h"
#include "games/party/art/Sketch.h"
#include "games/party/art/SketchImage.h"
#include "games/rhythm/carousel/GalleryItemView.h"
#include "games/rhythm/ui/VibrationManager.h"

namespace Bomblin::Landing {

using Rhythm::GalleryItemView;
using Rhythm::GallerySelectionManager;

static GallerySelectionManager& AddCarousel(
    MetaGameListView& view, const std::vector<MetaGameListView::FillTile>& tiles) {
    constexpr glm::vec2 cardSize = PartyMetaGameTile::cardSize;
    GallerySelectionManager& carousel = Rhythm::AddGallery(
        view.object(), Center({0, 40}, {1920, cardSize.y}), [&](GallerySelectionManager& gallery) {
            gallery.itemsWidth = cardSize.x;
            gallery.itemsHeight = cardSize.y;
            gallery.spaceBetweenItems = Look::buttonGap;
            gallery.hasScaleTransition = gallery.linearScale = true;
            gallery.minScaleDownValue = 0.76f;
            gallery.normalAnimateSpeed = 12;
            gallery.moveThreshold = 10;
            gallery.freeSwipeColliderSize = true;
        });

    for (const MetaGameListView::FillTile& fill : tiles) {
        SceneObject& item =
            AddGroup(*carousel.itemsContainer, {.place = Center({}, cardSize), .name = "Tile"}).object();
        // The gallery item must be on the object before fill runs: PartyMetaGameTile::AddCard
        // looks for it there to make the focus ring follow the scrolling, and skips the ring's
        // updates if it finds none.
        carousel.items.push_back(item.Add<GalleryItemView>());
        fill(item.Add<PartyMetaGameTile>());
    }
    return carousel;
}

Template<MetaGameListView> MetaGameListView::StandardTemplate(std::vector<FillTile> tiles) {
    // The fill functions are copied into the lambda, since the template can be instantiated after
    // this call has returned. At least one is needed, because the first and last cards are used
    // below.
    return ViewTemplate<MetaGameListView>({.name = "MetaGameList"}, [tiles](MetaGameListView& view) {
        view.disableViewsUnderneath = true;
        AddPartyFloor(view);
        AddSketchImage(view, Bunting(), TopCenter());
        view.manager = AddCarousel(view, tiles);
        // Beside the outer cards, which take them along.
        AddSketchImage(
            view.manager->items.front()->object(), Sketch().Figure("party-popper", {-630, 60}, 380));
        AddSketchImage(view.manager->items.back()->object(),
            Sketch().Figure("party-popper", {630, 60}, 380, {.isFlipped = true}));
        view.introLabel =
            AddLabel(view, {.text = "", .weight = FontWeight::Bold, .place = Center({0, -296})});
        view.backButton = AddRoundButton(view,
            {.icon = "back",
                .place = TopLeft({Look::safeX, belowBunting}),
                .name = "Back",
                .onClick = [&view] { view.OnTapBack(); }});
        Button& play = AddButton(view,
            {.label = Localized("play_button"),
                .icon = "play",
                .place = Center({0, -424}),
                .name = "Play",
                .onClick = [&view] { view.OnTapStartButton(); }});
        view.object().Add<KeyboardController>().buttons = {{play, 0}};
    });
}

void MetaGameListView::OnCreated() {
    View::OnCreated();
    manager->QuickIndexChanged.Subscribe(
        *this, [this](int oldIndex, int newIndex) { HandleQuickItemIndex(oldIndex, newIndex); });
    manager->onItemsClickedEvent.Subscribe(
        *this, [this](int index, bool isCenter) { HandleSelectedItem(index, isCenter); });
}

void MetaGameListView::OnFrame() {
    if (isInteractable_ && WentDown(Key::Left))
        manager->GoToPrev();
    else if (isInteractable_ && WentDown(Key::Right))
        manager->GoToNext();
}

void MetaGameListView::HandleQuickItemIndex(int oldIndex, int newIndex) {
    // An old index of -1 means no card was current before, so the first selection sets the text
    // without a sound or vibration.
    if (oldIndex != -1) {
        Rhythm::VibrationManager::OnItemScroll();
        PlaySound(Sound(Look::focusSound));
    }
    introLabel->Follow(GetTileAndCache(newIndex)->shortInstruction);
}

void MetaGameListView::HandleSelectedItem(int index, bool isCenter) {
    // A click on a card at the side publishes nothing; it has to be in the middle to be picked.
    if (isCenter && isInteractable_)
        onTapTile.Publish(GetTileAndCache(index));
}

void MetaGameListView::OnTapStartButton() {
    // A negative index means that no card is confirmed yet, and the tap is dropped. Otherwise it
    // counts as a click on the middle card and passes the same interaction check.
    if (manager->currentConfirmedIndex >= 0)
        HandleSelectedItem(manager->currentConfirmedIndex, true);
}

Ref<PartyMetaGameTile> MetaGameListView::GetTileAndCache(int index) {
    // Indexing the map adds an empty Ref for a new index, so the search runs on first use and
    // later calls reuse its result. Inactive objects are searched too, so a card that is switched
    // off is still found.
    Ref<PartyMetaGameTile>& tile = tileMappings_[index];
    if (!tile)
        tile = manager->items.at(index)->object().FindInChildren<PartyMetaGameTile>(Search::InactiveToo);
    return tile;
}

void MetaGameListView::ToggleUIElements() {
    // This flips the state rather than setting it, so calls must come in pairs:
    // PartyGameViewManager calls it once when it covers the list and once when it uncovers it.
    isHidden_ = !isHidden_;
    backButton->object().SetActive(!isHidden_);
}

void MetaGameListView::UpdateGalleryInteractionStatus(bool isInteractable) {
    // The flag covers keys and picks handled here, whereas the gallery takes its own pointer input
    // and has to be told separately through its collider state.
    isInteractable_ = isInteractable;
    (isInteractable ? onViewVisible : onViewHidden).Publish();
    manager->UpdateGalleryColliderState(isInteractable);
}

} // namespace Bomblin::Landing
