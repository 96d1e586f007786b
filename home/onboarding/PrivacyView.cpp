/*
 * Builds the page that makes three promises about camera, videos and scores, and passes its one
 * button on to the model. The words about scores depend on the configured backend address, which
 * is looked at while the page is being built.
 */
#include "home/onboarding/PrivacyView.h"

#include "engine/text/LocalizedString.h"
#include "foundation/configuration/GlobalConfig.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"

static bool IsBackendOnThisMachine() {
    const std::string& address = GlobalConfig::instance().parseGraphQLEndpoint;
    return address.starts_with("http://127.0.0.1:") || address.starts_with("http://localhost:");
}

// Adds one row: a sign on a coloured disc, then the words. The text key also serves as the row's
// name in the scene.
static void AddPromise(ElementParent list, const char* sign, const Color& color, const char* textKey) {
    constexpr float discSize = 140, textWidth = 780;
    LineLayout& row = AddRow(list, {.spacing = 44, .name = textKey});
    ShapeImage& disc =
        AddPanel(row, {.color = color, .place = Center({}, glm::vec2(discSize)), .name = "Disc"});
    AddSign(disc, {.sign = sign, .size = 84, .place = Center()});
    // The fixed width keeps the rows alike: the words begin 140 + 44 = 184 from the left edge of
    // each row, however long the translation is.
    AddLabel(row,
        {.text = Localized(textKey),
            .weight = FontWeight::Bold,
            .alignment = HorizontalAlignment::Left,
            .place = Center({}, {textWidth, 0})});
}

Template<PrivacyView> PrivacyView::StandardTemplate() {
    return ViewTemplate<PrivacyView>({.name = "PrivacyView"}, [](PrivacyView& view) {
        view.object().Add<WholeScreenScaler>();
        LineLayout& column = AddColumn(view, {.spacing = 50, .place = Center(), .name = "Page"});
        AddLabel(column, {.text = Localized("privacy_title"), .size = Look::clockText});
        LineLayout& list =
            AddColumn(column, {.spacing = 44, .horizontal = HorizontalAlignment::Left, .name = "Promises"});
        AddPromise(list, "camera", Look::clay, "privacy_camera");
        AddPromise(list, "video", Look::mat, "privacy_videos");
        // Scores kept on this machine and scores sent elsewhere need different promises, so the
        // key is chosen here.
        AddPromise(list, "trophy", Look::grass,
            IsBackendOnThisMachine() ? "privacy_scores_local" : "privacy_scores_online");
        Button& next = AddButton(
            column, {.label = Localized("privacy_next"), .icon = "check", .name = "Next", .onClick = [&view] {
                         view.OnTapNext();
                     }});
        view.object().Add<KeyboardController>().buttons = {{next, 0}};
    });
}
