/*
 * Turns the standard landing view into one with large cards, by changing its template. The view
 * gets FillCard as the recipe for its play buttons, and a grid that is three cards wide in
 * landscape and one in portrait. A card is built before it knows its game, so its picture waits
 * for CardArt, which asks the controller on the same object at the start.
 */
#include "games/drills/dribble/DribbleChoice.h"

#include "engine/ui/Elements.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/tiles/TileArt.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"
#include "gameframework/views/landing/DribbleGameTileDetailsView.h"
#include "gameframework/views/landing/GamePlayButtonController.h"
#include "gameframework/views/landing/PlayButtonWithMetadata.h"
#include "games/drills/kit/DrillArt.h"

namespace DribbleDrill {

namespace {

constexpr glm::vec2 cardSize(520, 420);
constexpr float cardGap = 36;
constexpr float cardsTop = 480;

// The ball with one target, with two, and inside one.
void DrawGame(ElementParent art, GameId game) {
    constexpr glm::vec2 middle(cardSize.x / 2, 145);
    if (game == GameId::DribbleBallControl) {
        DrillArt::AddTarget(art, middle, 1);
        TileArt::AddSticker(art, "basketball", middle, 120);
        return;
    }
    // Two targets stand at x 120 and 400 with the ball between them at 260. Any other game gets
    // one target at 340 and the ball at 180.
    const bool hasTwo = game == GameId::DribbleDoubleTarget;
    DrillArt::AddTarget(art, middle + glm::vec2(hasTwo ? -140 : 80, -10), 0.66f);
    if (hasTwo)
        DrillArt::AddTarget(art, middle + glm::vec2(140, -10), 0.66f);
    TileArt::AddSticker(art, "basketball", middle + glm::vec2(hasTwo ? 0 : -80, 30), 170);
}

// Draws the game once the button knows it.
class CardArt : public Component {
public:
    Ref<SceneObject> art;

private:
    // The game must be set by now, as it is used unchecked. FillCard could not draw this itself,
    // because it adds the controller last.
    void OnStart() override { DrawGame(*art, object().Find<GamePlayButtonController>()->game->id); }
};

GamePlayButtonController& FillCard(SceneObject& object) {
    UIRectangle::On(object);
    Button& card = AddTile(object, {.name = "Play"});
    card.object().Add<CardArt>().art = AddGroup(card, {.name = "Art"}).object();
    card.label = AddLabel(card, {.size = Look::tileText, .place = BottomStrip(80, 84)});
    AddPicture(card, {.place = Center({}, {1, 1}), .name = "Icon"}); // which none of these games has
    PlayButtonLarge::On(card);
    card.object().Add<PlayButtonWithMetadata>().highScoreLabel = AddLabel(card,
        {.size = Look::bodyText, .color = Look::ink, .place = BottomStrip(50, 34), .name = "Best score"});
    return card.object().Add<GamePlayButtonController>();
}

} // namespace

Template<GameTileDetailsView> DribbleChoiceTemplate() {
    Template<GameTileDetailsView> choice = DribbleGameTileDetailsView::StandardTemplate();
    choice.Change([](GameTileDetailsView& view) {
        view.backgroundImage->figure->object().SetActive(false);
        auto& titlePlace = *view.titleImage->object().Find<PlaceByOrientation>();
        // The title keeps its landscape place when the view is upright, so the cards can start at
        // the same height in both.
        titlePlace.portrait = titlePlace.landscape;
        auto& cardsPlace = *view.buttonContainer->object().parent()->Find<PlaceByOrientation>();
        // Three cards and the two gaps between them make 3 * 520 + 2 * 36 = 1632.
        cardsPlace.landscape = TopLeft({Look::safeX, cardsTop}, {3 * cardSize.x + 2 * cardGap, 0});
        cardsPlace.portrait = TopLeft({Look::safeX, cardsTop}, {cardSize.x, 0});
        view.buttonContainer->cellSize = cardSize;
        view.buttonContainer->spacing = glm::vec2(cardGap);
        view.playButtonPref = {"Card", FillCard};
    });
    return choice;
}

} // namespace DribbleDrill
