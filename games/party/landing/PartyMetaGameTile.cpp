/*
 * Draws a metagame's card for the carousel and makes its outline follow the card's distance from
 * the middle. AddCard reads the game and the number of players, so those must be set before it is
 * called. It also creates the duration label that OnStart fills, so it has to run before the tile
 * starts.
 */
#include "games/party/landing/PartyMetaGameTile.h"

#include "engine/render/text/TextBlock.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Label.h"
#include "engine/ui/Look.h"
#include "engine/ui/Place.h"
#include "engine/ui/ShapeImage.h"
#include "foundation/catalogue/ActivityBase.h"
#include "games/party/art/SketchImage.h"
#include "games/party/landing/BaseMetaGameDetailsView.h"
#include "games/party/landing/BaseMetaGameViewManager.h"
#include "games/rhythm/carousel/GalleryItemView.h"

#include <fmt/format.h>

#include <algorithm>

namespace Bomblin::Landing {

void PartyMetaGameTile::OnStart() { gameDurationLabel->Follow(durationString); }

void PartyMetaGameTile::AddCard(const Sketch& art) {
    static constexpr glm::vec2 badgeMargin(24);
    ShapeImage& card = AddPanel(*this,
        {.color = game->floorColor,
            .cornerRadius = Look::tileRadius,
            .place = Center({}, cardSize),
            .name = "Card"});
    card.look.outline = Look::focusRingWidth;
    card.look.outlineGap = Look::focusGap;
    card.look.gapColor = Look::ink;

    AddSketchImage(
        card, Sketch().Disc({0, -50}, 170, white.WithAlpha(Look::courtLineOpacity)).Add(art, {0, 0}));
    AddLabel(card,
        {.text = game->title(),
            .size = Look::headingText,
            .alignment = HorizontalAlignment::Left,
            .place = BottomLeft({40, 24})});
    // The count is fixed when the card is built: 2 gives "2P", and a later change of
    // numberOfPlayers would not show.
    AddPill(card,
        {.text = fmt::format("{}P", numberOfPlayers),
            .icon = numberOfPlayers == 1 ? "one" : "two",
            .background = Look::ink,
            .place = TopLeft(badgeMargin)});
    gameDurationLabel =
        AddPill(card, {.text = "", .background = Look::ink, .place = TopRight(badgeMargin)}).label;

    // The card in the middle has the ring.
    if (const Ref<Rhythm::GalleryItemView> item = object().Find<Rhythm::GalleryItemView>())
        item->ProgressChanged.Subscribe(card, [&card](float, float distance) {
            // The ring fades out over half a unit of distance: 0 gives full opacity, 0.25 gives
            // 0.5, and from 0.5 on max holds it at 0 instead of letting it turn negative.
            const float focus = std::max(0.f, 1 - 2 * distance);
            card.look.outlineColor = white.WithAlpha(focus);
            card.look.gapColor = Look::ink.WithAlpha(focus);
        });
}

} // namespace Bomblin::Landing
