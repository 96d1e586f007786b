/*
 * Shows a game's title as a picture or, if the game has none, as text. Both elements are built
 * once in the same place, and Show switches between them.
 */
#include "gameframework/views/GameTitle.h"

#include "foundation/catalogue/ActivityBase.h"

void GameTitle::Show(const ActivityBase& game) {
    image->picture = game.titleImage;
    image->object().SetActive(bool(game.titleImage));
    // Set even while the picture hides it, so the text belongs to the current game in either case.
    text->Follow(game.title());
    text->object().SetActive(!game.titleImage);
}

GameTitle& AddGameTitle(ElementParent parent, const GameTitleOptions& options) {
    UIRectangle& place = AddGroup(parent, {.place = options.place, .name = "Title"});
    GameTitle& title = place.object().Add<GameTitle>();
    title.image = AddPicture(place, {.name = "Picture"});
    title.image->takesInput = false;
    title.text = AddLabel(place,
        {.text = "",
            .size = options.textSize,
            .alignment = options.alignment,
            .place = Stretched(),
            .name = "Text"});
    title.text->shrinksToFit = true;
    return title;
}
