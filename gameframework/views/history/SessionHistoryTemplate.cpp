// How the highlights look: a row of pictures that is dragged sideways, with the best session first.

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/history/SessionHistoryView.h"

namespace {

// The title's 70, a gap of 16, the picture's 360 and another 16 make 462, which leaves 78 of the
// list's height of 540 for the date.
constexpr glm::vec2 tileSize(640, 360);
constexpr float edge = 10;

// A score lies on the picture, in the colours of its player.
Ref<Label> AddScore(ElementParent picture, const Color& color, const Color& background, const Place& place) {
    // The text starts empty, as the session is not known yet; SessionTile::ShowTexts fills it in.
    // Just the label is returned, since the rest of the pill does not change later.
    return AddPill(picture,
        {.text = "",
            .size = Look::headingText,
            .color = color,
            .background = background,
            .height = Look::smallButtonHeight,
            .inside = Look::smallButtonInside,
            .place = place,
            .name = "Score"})
        .label;
}

// Sets those score labels of the tile that its style has. The others stay empty, and
// SessionTile::ShowTexts leaves them out.
void AddScores(SessionTile& tile, ElementParent picture, SessionTileStyle style) {
    constexpr glm::vec2 offset(20);
    const auto addOne = [&](const Place& place) {
        tile.scoreText = AddScore(picture, Look::sun, Look::ink, place); // hides the recorded one
    };
    switch (style) {
    case SessionTileStyle::ScoreTop:
        return addOne(TopLeft(offset));
    case SessionTileStyle::ScoreTopWith2PIcon:
        // No reference is kept to this pill: its icon is the same for each session.
        AddPill(picture, {.icon = "two", .size = Look::bodyText, .place = TopRight(offset)});
        return addOne(TopLeft(offset));
    case SessionTileStyle::ScoreBottom:
        return addOne(BottomLeft(offset));
    case SessionTileStyle::TwoPlayerScoreBottom:
        // Two scores take the place of the single one, so scoreText stays empty here.
        tile.leftScoreText = AddScore(picture, Look::ink, Look::sun, BottomLeft(offset));
        tile.rightScoreText = AddScore(picture, white, Look::magenta, BottomRight(offset));
        return;
    case SessionTileStyle::NoScore:
        return;
    }
}

SessionTile& FillTile(SceneObject& object, SessionTileStyle style) {
    UIRectangle::On(object);
    object.Add<ColumnLayout>().spacing = 16;
    object.Add<ContentSizeFitter>();
    SessionTile& tile = object.Add<SessionTile>();
    // Each tile has this label, though ShowTexts leaves it blank beyond the first of a kind. Its
    // fixed height keeps the pictures of the row level.
    tile.titleText = AddLabel(object,
        {.text = "",
            .size = Look::tileText,
            .alignment = HorizontalAlignment::Left,
            .place = Center({}, {tileSize.x, 70}),
            .name = "Title"});

    tile.button = AddTile(object, {.color = white, .place = Center({}, tileSize), .name = "Session"});
    // Goes through the method because the tile's onTapTile is assigned in
    // SessionHistoryView::InstantiateTile, after the template has built the tile.
    tile.button->clicked.Subscribe(tile, [&tile] { tile.OnTapTile(); });
    // Inset by the edge, so that the white button shows as a frame around it. The radius shrinks
    // by the same 10, which keeps the inner corners parallel to the outer ones.
    AddPanel(*tile.button,
        {.color = Look::line,
            .cornerRadius = Look::tileRadius - edge,
            .place = Stretched(edge),
            .name = "Ground"});
    // Added before the thumbnail, which covers it once a picture is loaded. Without a picture this
    // sign remains.
    AddSign(*tile.button, {.sign = "video", .size = 120, .color = white.WithAlpha(0.4f)});
    tile.thumbnail = AddPicture(*tile.button,
        {.fit = ImageFit::Cover,
            .cornerRadius = Look::tileRadius - edge,
            .place = Stretched(edge),
            .name = "Thumbnail"});
    // After the thumbnail, so that the scores lie on it.
    AddScores(tile, *tile.button, style);

    tile.dateText =
        AddLabel(object, {.text = "", .size = Look::smallText, .weight = FontWeight::Bold, .name = "Date"});
    // A label has to take input for the taps to reach its PointerTarget.
    tile.dateText->takesInput = true;
    tile.dateText->object().Add<PointerTarget>().tapped.Subscribe(
        tile, [&tile](const PointerEvent&) { tile.OnTapDateText(); });
    return tile;
}

Template<SessionTile> TileTemplate(SessionTileStyle style) {
    // The style is captured by value, because the function runs long after this call has returned.
    return {"Session tile", [style](SceneObject& object) -> SessionTile& { return FillTile(object, style); }};
}

} // namespace

Template<SessionHistoryView> SessionHistoryView::StandardTemplate() {
    return ViewTemplate<SessionHistoryView>({.name = "SessionHistoryView"}, [](SessionHistoryView& view) {
        view.object().Add<WholeScreenScaler>();
        view.object().Add<ArrowNavigation>();
        view.backgroundImage = AddGameBackground(view, WithFigure::No);
        // The box starts at the same height as the back button and is as high as a round button,
        // so title and button form one line.
        view.titleImage = AddGameTitle(view,
            {.textSize = Look::headingText,
                .alignment = HorizontalAlignment::Center,
                .place = TopCenter({0, Look::safeY}, {800, Look::roundButtonSize})});
        AddRoundButton(view,
            {.icon = "back",
                .place = TopLeft({Look::safeX, Look::safeY}),
                .name = "Back",
                .onClick = [&view] { view.OnTapBackButton(); }});

        // As wide as the view, with a fixed height of 540, and moved by 40 from the middle.
        ScrollView& list = AddScrollView(view,
            {.isHorizontal = true,
                .spacing = Look::gap * 2,
                .padding = {.left = Look::safeX, .right = Look::safeX},
                .place = {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}, {0, -40}, {0, 540}}});
        view.content = list.content->object();
        // Replaces the unlimited default; OnFrame adds the rest. Five pictures are 3200 units
        // wide, even without the gaps.
        view.firstTileCount = 5; // more than a screen shows
        // A group of its own, so that the view can switch the indicator on and off as a whole.
        view.loadingIndicator = AddGroup(view, {.name = "Loading"}).object();
        AddLoadingIndicator(*view.loadingIndicator);

        // One template for each style; SessionHistoryView::GetTilePrefab picks among them by the
        // style of the session's game.
        view.tileDefaultPrefab = TileTemplate(SessionTileStyle::ScoreTop);
        view.tileBottomScorePrefab = TileTemplate(SessionTileStyle::ScoreBottom);
        view.tileTwoPlayerScorePrefab = TileTemplate(SessionTileStyle::TwoPlayerScoreBottom);
        view.tileScoreTop2pPrefab = TileTemplate(SessionTileStyle::ScoreTopWith2PIcon);
        view.tileNoScorePrefab = TileTemplate(SessionTileStyle::NoScore);
    });
}
