// How the home screen looks: a header, and the tiles below it. On an upright screen it is drawn a little
// smaller, so that two tiles stand side by side.

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Elements.h"
#include "engine/ui/GroupOpacity.h"
#include "foundation/scenetools/ScreenDimmingDisabler.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "home/HomeView.h"
#include "home/RowNavigation.h"
#include "home/promotion/PromotionPane.h"

// Shared by the mark on the left and the buttons on the right, so that both sides of the header
// are equally high.
static constexpr float headerButtonSize = 100;
// Also the scroll padding of the arrow keys, and a third of it is how far the list moves before
// HomeView shows the shadow.
static constexpr float spaceAboveTiles = 28;

// Phones have their camera above the header.
static constexpr float headerHeight = 144, uprightHeaderHeight = 208;
// The margin and a button have to fit into the header's height: 32 + 100 = 132 of 144, or 88 + 100
// = 188 of 208 on an upright screen.
static constexpr glm::vec2 headerMargin(Look::safeX, 32), uprightHeaderMargin(48, 88);

// Each row is given two places, one for either orientation. The handlers may hold the view by
// reference, because their buttons are part of it.
static void AddHeader(HomeView& view) {
    LineLayout& name = AddRow(view, {.spacing = 22, .name = "Name"});
    PlaceBy(name, TopLeft(headerMargin), TopLeft(uprightHeaderMargin));
    Button& mark = AddTile(name,
        {.color = Look::sun,
            .cornerRadius = Look::fullRound,
            .place = Center({}, glm::vec2(headerButtonSize)),
            .name = "Mark",
            .onClick = [&view] { view.OnTapZumaloIcon(); }});
    AddPicture(mark, {.picture = Picture("icons/zumalo")});
    AddLabel(name, {.text = "Zumalo", .size = Look::headingText});

    LineLayout& buttons = AddRow(view, {.name = "Buttons"});
    PlaceBy(buttons, TopRight(headerMargin), TopRight(uprightHeaderMargin));
    view.settingsButton = AddRoundButton(
        buttons, {.icon = "settings", .size = headerButtonSize, .name = "Settings", .onClick = [&view] {
                      view.OnTapZumaloIcon();
                  }});
    view.settingsButton->object().Find<ShapeImage>()->color = Look::line;
    // Gets no colour here, since HomeView sets it whenever the details are shown or hidden.
    view.metadataButton = AddRoundButton(
        buttons, {.icon = "information", .size = headerButtonSize, .name = "Details", .onClick = [&view] {
                      view.ToggleMetadata();
                  }});
}

static void AddTiles(HomeView& view) {
    ScrollView& list = AddScrollView(view, {.spacing = 0, .name = "Tiles"});
    // The list begins where the header ends, so both heights have to change together with it.
    PlaceBy(list, Stretched(0, headerHeight, 0, 0), Stretched(0, uprightHeaderHeight, 0, 0));
    view.scrollRect = list;
    view.gridContainerView = AddGrid(*list.content,
        {.padding = {.top = spaceAboveTiles, .bottom = Look::safeY}, .place = TopCenter(), .name = "Grid"});
    view.gridContainerView->horizontalAlignment = HorizontalAlignment::Center;
    view.promotionPane = AddPromotionPane(list, Look::gap);
}

// Tiles vanish softly below the header.
static void AddShadow(HomeView& view) {
    constexpr float height = 60;
    // Transparent ink rather than no colour at all, so that only the opacity changes on the way to
    // the second colour.
    ShapeImage& shadow =
        AddPanel(view, {.color = Look::ink.WithAlpha(0), .cornerRadius = 0, .name = "Shadow"});
    PlaceBy(shadow, TopStrip(height, headerHeight), TopStrip(height, uprightHeaderHeight));
    shadow.look.secondColor = Look::ink;
    // The strip lies over the topmost tiles and would otherwise catch the taps meant for them.
    shadow.takesInput = false;
    GroupOpacity& opacity = shadow.object().Add<GroupOpacity>();
    opacity.alpha = 0;
    opacity.blocksInput = false;
    shadow.object().Add<TweenAnimation>([&](TweenAnimation& animation) {
        // Hidden and at rest in the beginning: HomeView plays the tween forwards and backwards as
        // the list is scrolled, and finds it by the id "shadow", which has to stay the same in
        // both places.
        animation.playsWhenCreated = false;
        animation.make = [&opacity] {
            return Animate(PropertyOf(opacity, &GroupOpacity::alpha), 1,
                {.seconds = Look::screenFadeSeconds, .id = "shadow", .isPlaying = false});
        };
    });
    view.shadow = shadow.object();
}

Template<HomeView> HomeView::StandardTemplate(
    std::vector<Template<GameTile>> tileTemplates, std::vector<GameId> featuredGames) {
    // The lists are captured by value, because the template may build its view long after this
    // function has returned.
    return ViewTemplate<HomeView>({.name = "HomeView"}, [tileTemplates, featuredGames](HomeView& view) {
        view.tileTemplates = tileTemplates;
        view.androidDemoGameIdSequence = featuredGames;
        view.object().Add<ScreenDimmingDisabler>();
        // Two tiles of 558 take 1116 of the 1240 units in width, which leaves 124 for the space
        // between and beside them.
        view.object().Add<WholeScreenScaler>().portrait = {1240, 2204};
        // The order makes the layers: the tiles at the bottom, the shadow over them and the header
        // on top.
        AddTiles(view);
        AddShadow(view);
        AddHeader(view);
        view.navigation = view.object().Add<RowNavigation>();
        view.navigation->scrollPadding = spaceAboveTiles;
    });
}
