/*
 * Builds the summary screen and the parts that games can put into sections of their own. The
 * builder lays down the background and the confetti, then the sections for one and two players,
 * the game's own sections, the title and the buttons; later elements lie over earlier ones, so the
 * order counts. What it makes goes into fields of the view, its sections and their text
 * containers, which the view fills in later.
 */
#include "gameframework/ingame/summary/GameSummaryTemplate.h"

#include "engine/text/LocalizedString.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "foundation/ui/widgets/Tooltip.h"
#include "gameframework/ingame/summary/Confetti.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"
#include "gameframework/views/GameBackground.h"
#include "gameframework/views/GameTitle.h"
#include "gameframework/views/PlayButtonLarge.h"

namespace GameSummaryTemplate {

using TextContainer = GameSummaryViewTextContainer;
using Player = TextContainer::Player;

UIImage& AddThumbnail(GameSummaryView& view, ElementParent section, const Place& place) {
    return AddThumbnail(view, section, place, [&view] { view.OnTapThumbnail(); });
}

// Stacks a white tile, a dark panel and the picture. Panel and picture are inset by 12 on each
// side, which leaves the white edge, and the panel shows as long as there is no picture. Their
// corners are 12 tighter too, so the edge stays equally wide around them.
UIImage& AddThumbnail(View& view, ElementParent section, const Place& place, std::function<void()> onTap) {
    constexpr float edge = 12;
    Button& tile = AddTile(section,
        {.color = white,
            .cornerRadius = Look::thumbnailRadius,
            .place = place,
            .name = "Thumbnail",
            .onClick = std::move(onTap)});
    tile.object().Find<ShapeImage>()->look.shadow = Look::shadow;
    // Thumbnails of different sections may share place 3, as the view shows one section at a time.
    view.RegisterButtonToKeyboardController(tile.object(), 3);
    AddPanel(
        tile, {.color = Look::ink, .cornerRadius = Look::thumbnailRadius - edge, .place = Stretched(edge)});
    UIImage& picture = AddPicture(tile,
        {.fit = ImageFit::Cover, .cornerRadius = Look::thumbnailRadius - edge, .place = Stretched(edge)});
    ShapeImage& play =
        AddPanel(tile, {.place = BottomLeft({24, 24}, glm::vec2(Look::roundButtonSize)), .name = "Play"});
    AddSign(play, {.sign = "play"});
    return picture;
}

// "New best score!" or "Winner" comes with a medal, "Score" stands alone.
static void AddFooter(TextContainer& container, ElementParent parent, glm::vec2 position, float textSize) {
    // All measures follow the text: for a size of 60 the padding is 42, the spacing 20 and the
    // height 102. The width is given as 0 because the row takes it from its contents.
    const float inside = textSize * 0.7f;
    LineLayout& footer = AddRow(parent,
        {.background = Look::record,
            .spacing = textSize / 3,
            .padding = {.left = inside, .right = inside},
            .place = Center(position, {0, textSize * 1.7f}),
            .name = "Footer"});
    container.medalGround = footer.object().Find<ShapeImage>();
    container.medal =
        AddPicture(footer, {.picture = Picture("icons/trophy"), .place = Center({}, glm::vec2(textSize))})
            .object();
    container.footerText = AddLabel(footer, {.text = "", .size = textSize, .name = "Text"});
}

static void AddScore(TextContainer& container, float size, glm::vec2 position, const Color& color = white) {
    // From the left edge, for the room gets wider with the number.
    container.scoreText = AddLabel(container,
        {.text = "",
            .size = size,
            .color = color,
            .place = {{0, 0.5f}, {0, 0.5f}, {0.5f, 0.5f}, position, {820, size}},
            .name = "Score"});
    container.scoreText->shrinksToFit = true;
    container.countUpSeconds = Look::countUpSeconds;
}

static GameSummaryViewSection& AddOnePlayerSection(GameSummaryView& view) {
    // Half of the room's width of 152 below. The number's middle is put at 92 from the left edge,
    // 16 further than that.
    constexpr float roomMiddle = 76; // of a number with two or three digits
    UIRectangle& section = AddGroup(view, {.name = "OnePlayer"});
    GameSummaryViewSection& result = section.object().Add<GameSummaryViewSection>();
    result.titlePosition = aboveTheScore;
    // Spans -920 to 0, the left half of the screen but for 40 at the edge. The footer is centred
    // in it and not in the room, so a wider room doesn't move it.
    UIRectangle& column =
        AddGroup(section, {.place = Center({scoreMiddle, 0}, {920, 1080}), .name = "Result"});
    TextContainer& container =
        AddGroup(column, {.place = Center({0, 121}, {152, Look::heroText}), .name = "Room"})
            .object()
            .Add<TextContainer>();
    AddScore(container, Look::heroText, {roomMiddle + 16, 0});
    AddFooter(container, column, {0, -114}, Look::headingText);
    container.parentSection = result;
    // One container has to be there, for the view fills in the first of the list.
    result.textContainerList = {container};
    result.thumbnail = AddThumbnail(view, section, besideTheScore);
    return result;
}

// Adds one card and enters it in the section's list, so it is to be called once for each player.
// The container keeps which player it is for, and the view chooses the score by that.
TextContainer& AddPlayer(GameSummaryViewSection& section, Player player, float middle) {
    const bool isLeft = player == Player::LeftPlayer;
    constexpr glm::vec2 size(500, 500);
    ShapeImage& card = AddPanel(section,
        {.color = isLeft ? Look::sun : Look::magenta,
            .cornerRadius = Look::dialogRadius,
            .hasShadow = true,
            .place = Center({middle, 60}, size),
            .name = isLeft ? "Left" : "Right"});
    card.look.outline = 8; // the floor may have the same colour
    card.look.outlineColor = white;
    const Color color = isLeft ? Look::ink : white;
    TextContainer& container = card.object().Add<TextContainer>();
    container.player = player;
    container.parentSection = section;
    container.headerText = AddLabel(card,
        {.text = Localized(isLeft ? "summary_player_one" : "summary_player_two"),
            .size = Look::tileText,
            .color = color,
            .place = TopCenter({0, 30}, {440, 80}),
            .name = "Player"});
    container.headerText->shrinksToFit = true;
    // Half the card's width of 500 puts the number in the middle. The next line narrows its label
    // from 820 to 440, so a long number shrinks within the card, 30 from either side.
    AddScore(container, 200, {size.x / 2, 14}, color);
    container.scoreText->rectangle().SetSizeDelta({440, 200});
    AddFooter(container, card, {0, -166}, Look::tileText);
    section.textContainerList.push_back(container);
    return container;
}

static GameSummaryViewSection& AddTwoPlayerSection(GameSummaryView& view) {
    GameSummaryViewSection& section = AddSection<GameSummaryViewSection>(view, "TwoPlayers", aboveTheCards);
    // The picture spans -320 to 320 and the cards begin 364 from the middle on either side, which
    // leaves gaps of 44.
    section.thumbnail = AddThumbnail(view, section, Center({0, 60}, {640, 360}));
    AddPlayer(section, Player::LeftPlayer, -614);
    AddPlayer(section, Player::RightPlayer, 614);
    return section;
}

// The bubble hangs from a point without size: the middle of its upper edge is 12 below the anchor,
// so moving the anchor moves the bubble along. Both exist before the tooltip, which is handed them
// while it is added.
static Tooltip& AddPrivacyTooltip(GameSummaryView& view) {
    SceneObject& object = AddGroup(view, {.name = "Tooltip"}).object();
    object.SetActive(false); // unless the game wants it
    UIRectangle& anchor = AddGroup(object, {.place = Center({}, {0, 0}), .name = "Anchor"});
    const Pill bubble = AddPill(anchor,
        {.text = Localized("summary_privacy_tooltip"),
            .background = Look::ink,
            .height = 84,
            .inside = Look::smallButtonInside,
            .place = {.pivot = {0.5f, 1}, .position = {0, -12}},
            .name = "Bubble"});
    return object.Add<Tooltip>([&](Tooltip& tooltip) {
        tooltip.tooltipAnchorPoint = anchor;
        tooltip.tooltipRectangle = bubble.surface->rectangle();
    });
}

} // namespace GameSummaryTemplate

Template<GameSummaryView> GameSummaryView::StandardTemplate(
    std::function<void(GameSummaryView&)> addOwnSections) {
    using namespace GameSummaryTemplate;
    return ViewTemplate<GameSummaryView>({.name = "GameSummary"}, [addOwnSections](GameSummaryView& view) {
        view.disableViewsUnderneath = true; // the buttons of the game
        view.object().Add<WholeScreenScaler>([](auto& scaler) { scaler.portrait = scaler.landscape; });
        // Comes before the sections, since their thumbnails register with the view's keyboard
        // controller while they are built.
        KeyboardController& keys = view.object().Add<KeyboardController>();
        keys.followsLayout = true;
        keys.keepsSelection = true;
        view.backgroundImage = AddGameBackground(view, WithFigure::No);
        view.backgroundImage->transform().SetLocalScale({-1, 1, 1}); // the circle is on the left
        view.confetti = AddGroup(view, {.name = "Confetti"}).object();
        // The pieces spare -770 to -150, around the number, whose room has the same middle.
        view.confetti->Add<Confetti>().clearArea =
            Rect::FromCenter({scoreMiddle, 121}, {620, Look::heroText});
        // Stays off until there is something to celebrate, as enabling it starts the fall.
        view.confetti->SetActive(false);

        view.onePlayerSummarySection = AddOnePlayerSection(view);
        view.twoPlayerSummarySection = AddTwoPlayerSection(view);
        // May be empty; then the view has just the two standard sections.
        if (addOwnSections)
            addOwnSections(view);
        // Placed for one player to begin with; the view moves it to the position that the shown
        // section asks for.
        view.titleImage = AddGameTitle(view,
            {.textSize = Look::headingText,
                .alignment = HorizontalAlignment::Center,
                .place = Center(aboveTheScore, {540, 110})}); // beside the close button
        // Can be handed over only now, as the title lies over the sections and so is made after
        // the confetti.
        view.confetti->Find<Confetti>()->title = UIRectangle::On(view.titleImage->object());

        Button& close = AddRoundButton(
            view, {.icon = "close", .place = TopLeft({Look::safeX, Look::safeY}), .onClick = [&view] {
                       view.OnTapCloseButton();
                   }});
        LineLayout& buttons =
            AddRow(view, {.spacing = Look::buttonGap, .place = Center({0, -393}), .name = "Buttons"});
        Button& replay = AddButton(buttons,
            {.label = Localized("button_play_again"), .icon = "replay", .name = "Replay", .onClick = [&view] {
                 view.OnTapReplayButton();
             }});
        view.replayButton = PlayButtonLarge::On(replay);
        view.shareVideoButton = AddButton(buttons,
            {.label = Localized("button_share"),
                .icon = "share",
                .kind = ButtonKind::Plain,
                .onClick = [&view] { view.OnTapShareVideoButton(); }});
        view.saveVideoButton = AddButton(buttons,
            {.label = Localized("button_save_video"),
                .icon = "download",
                .kind = ButtonKind::Plain,
                .onClick = [&view] { view.OnTapDownloadVideoButton(); }});
        view.audioChatRoundButton = AddRoundButton(
            buttons, {.icon = "microphone", .kind = ButtonKind::Plain, .size = Look::buttonHeight});
        // Is made after the buttons, so the bubble lies over them.
        view.tooltip = AddPrivacyTooltip(view);

        // Place 3 is that of the thumbnails.
        for (const KeyboardControlButton& button :
            std::vector<KeyboardControlButton> {{replay, 0}, {view.shareVideoButton, 1},
                {view.saveVideoButton, 2}, {view.audioChatRoundButton, 4}, {close, 5}})
            keys.RegisterButton(button);
    });
}
