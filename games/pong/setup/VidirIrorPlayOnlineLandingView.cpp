/*
 * Builds the page on which the player picks an online mode or goes to edit the screen name. Each
 * tile and the profile button carry an Action in their click handler and publish it on actions;
 * the view itself opens nothing. Build runs first and keeps the two buttons that OnPresented
 * needs, to write the current name and to set the selection.
 */
#include "games/pong/setup/VidirIrorPlayOnlineLandingView.h"

#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/PongEvents.h"
#include "games/pong/PongText.h"
#include "games/pong/network/VidirIrorPlayersConfigManager.h"

namespace VidirIror {

void VidirIrorPlayOnlineLandingView::Build() {
    AddLabel(*this,
        {.text = PongText("vidir_iror_online_title"), .size = Look::headingText, .place = Center({0, 310})});
    LineLayout& row = AddRow(*this, {.spacing = Look::buttonGap, .place = Center({0, -30})});
    autoMatchButton_ =
        AddChoice(row, "vidir_iror_quick_match", "ringed-planet", Look::pool, Action::OnlineQuickMatch);
    AddChoice(row, "vidir_iror_invite_friend", "rocket", Look::magenta, Action::PlayWithFriendsInvite);
    AddChoice(row, "vidir_iror_join_friend", "flying-saucer", Look::mat, Action::PlayWithFriendsJoin);

    AddBackButton();
    // The label stays empty here, because the name may change between two presentations;
    // OnPresented fills it in.
    profileButton_ = AddButton(*this,
        {.label = "",
            .icon = "edit",
            .kind = ButtonKind::Plain,
            .isSmall = true,
            .place = TopRight({Look::safeX, Look::safeY}),
            .name = "Profile",
            .onClick = [this] {
                Analytics::TrackVidirIrorTapProfileView();
                actions.Publish(Action::SetupScreenNameScreen);
            }});
    profileButton_->label->style.marks = TextMarks::Shown;
}

// The figure serves twice, as the name of the tile's object and as the file name below icons/. The
// action is captured by value, as the handler runs long after this call has returned.
Button& VidirIrorPlayOnlineLandingView::AddChoice(
    ElementParent row, const char* textKey, const char* figure, const Color& floor, Action action) {
    Button& tile = AddTile(
        row, {.color = floor, .place = Center({}, {520, 420}), .name = figure, .onClick = [this, action] {
                  // Only the quick match is tracked on the tap.
                  if (action == Action::OnlineQuickMatch)
                      Analytics::TrackVidirIrorEnterAutoMatchView();
                  actions.Publish(action);
              }});
    AddPicture(
        tile, {.picture = Picture(std::string("icons/") + figure), .place = TopCenter({0, 36}, {250, 250})});
    tile.label =
        AddLabel(tile, {.text = PongText(textKey), .size = Look::tileText, .place = BottomStrip(80, 30)});
    return tile;
}

void VidirIrorPlayOnlineLandingView::OnPresented(const CancellationToken&) {
    Analytics::TrackVidirIrorEnterPlayOnlineView();
    // Read anew at each presentation, so that a name edited in the meantime shows up.
    profileButton_->label->SetText(playersConfigManager().localPlayerConfig().screenName);
    Select(autoMatchButton_->object());
}

} // namespace VidirIror
