// How the promotion pane looks: a title, and two wide tiles with their words below their pictures.

#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "home/WebAddresses.h"
#include "home/promotion/PromotionPane.h"
#include "home/promotion/PromotionTile.h"

static constexpr glm::vec2 pictureSize {851, 420}; // two are as wide as three tiles of games
static constexpr float wordsHeight = 170;
static constexpr float inside = 28;
// The strip of words less a margin above and below: 170 - 2 * 28 = 114.
static constexpr float iconSize = wordsHeight - 2 * inside;

// They come from outside, so marks in them mean nothing.
static Label& AddWords(
    ElementParent tile, const char* name, float size, FontWeight weight, const Place& place) {
    Label& label = AddLabel(tile,
        {.text = "",
            .size = size,
            .weight = weight,
            .alignment = HorizontalAlignment::Left,
            .place = place,
            .name = name});
    label.style.marks = TextMarks::Shown;
    // Keeps long words from outside to one line, as the places for title and description have room
    // for no more.
    label.style.maximumLines = 1;
    return label;
}

// Starts disabled, so that an image without a picture does not cover what lies behind it.
static UIImage& AddEmptyPicture(ElementParent tile, const PictureOptions& options) {
    UIImage& image = AddPicture(tile, options);
    image.SetEnabled(false);
    return image;
}

static PromotionTile& AddPromotionTile(ElementParent grid, const char* name) {
    Button& button = AddTile(grid, {.color = Look::line, .name = name});
    // Stays hidden until PromotionPane::Load finds something to show in it.
    button.object().SetActive(false);
    PromotionTile& tile = button.object().Add<PromotionTile>();
    // Bound to the tile, which sits on the same object as the button, so the reference lasts as
    // long as the subscription.
    button.clicked.Subscribe(tile, [&tile] { tile.OnTap(); });

    // Ground, video and image share this strip of 420 at the top of the tile; the 170 below it are
    // for the words.
    const Place picture = TopStrip(pictureSize.y);
    AddPanel(button, {.color = Look::mat, .cornerRadius = 0, .place = picture, .name = "Ground"});
    tile.videoImage = AddPicture(button, {.fit = ImageFit::Cover, .place = picture, .name = "Video"});
    // The ground is seen in its place until the video is switched on.
    tile.videoImage->object().SetActive(false);
    tile.mediaPlayer = button.object().Add<VideoPlayer>();
    tile.gameImage = AddEmptyPicture(button, {.fit = ImageFit::Cover, .place = picture, .name = "Image"});
    // Keeps the object of the pill's surface, so that the label and its background can be switched
    // as one.
    tile.comingSoonLabel = AddPill(button,
        {.text = Localized("tile_coming_soon"),
            .color = Look::ink,
            .background = Look::sun,
            .place = TopLeft({20, 20})})
                               .surface->object();

    const Place iconPlace = BottomRight(glm::vec2(inside), glm::vec2(iconSize));
    tile.icon = AddEmptyPicture(
        button, {.fit = ImageFit::Cover, .cornerRadius = inside, .place = iconPlace, .name = "Icon"});
    // What is left beside the icon: 851 - 114 - 3 * 28 - 8 = 645. The words begin at 36 and end at
    // 681, and the icon begins at 709, so a margin of 28 lies between them.
    const float wordsWidth = pictureSize.x - iconSize - 3 * inside - 8;
    // Measured from the bottom, the title takes 76 to 146 and the description 28 to 74, so they do
    // not overlap and the title ends 24 below the picture.
    tile.gameTitleLabel = AddWords(
        button, "Title", Look::tileText, FontWeight::Black, BottomLeft({inside + 8, 76}, {wordsWidth, 70}));
    tile.descriptionLabel = AddWords(button, "Description", Look::smallText, FontWeight::Bold,
        BottomLeft({inside + 8, inside}, {wordsWidth, 46}));
    return tile;
}

// The pane sits on the outer holder, which stays active, while only the inner content is hidden.
// That way the pane can start and download before there is anything to see.
PromotionPane& AddPromotionPane(ScrollView& list, float spacing) {
    LineLayout& holder = AddColumn(*list.content, {.name = "Promotions"});
    PromotionPane& pane = holder.object().Add<PromotionPane>();
    pane.configUrl = WebAddresses::Current().promotionAddress;
    pane.stagingConfigUrl = WebAddresses::Current().stagingPromotionAddress;
    pane.scrollRect = list;
    // The tiles are built empty here, so without words from the document they have to stay hidden.
    pane.hasOwnContent = false;

    LineLayout& content = AddColumn(holder, {.padding = {.bottom = Look::safeY}, .name = "Content"});
    pane.content = content.object();
    pane.content->SetActive(false);
    pane.title =
        AddLabel(content, {.text = Localized("promotion_title"), .size = Look::headingText, .name = "Title"});
    // Needed for the label to receive the taps that OnTapDebugButton counts.
    pane.title->takesInput = true;
    pane.title->object().Add<PointerTarget>().tapped.Subscribe(
        pane, [&pane](const PointerEvent&) { pane.OnTapDebugButton(); });

    GridLayout& grid = AddGrid(content,
        {.cellSize = pictureSize + glm::vec2(0, wordsHeight),
            .spacing = glm::vec2(spacing),
            .place = Center(),
            .name = "Tiles"});
    grid.horizontalAlignment = HorizontalAlignment::Center;
    // Room for two tiles side by side in the first place and for one in the second, where they
    // stand below each other. With a spacing of 12 the widths are 1714 and 851.
    PlaceBy(grid, Center({}, {2 * pictureSize.x + spacing, 0}), Center({}, {pictureSize.x, 0}));
    // The grid fills in the order of adding, so the left tile has to come first.
    pane.leftPromotionTile = AddPromotionTile(grid, "Left promotion");
    pane.rightPromotionTile = AddPromotionTile(grid, "Right promotion");
    return pane;
}
