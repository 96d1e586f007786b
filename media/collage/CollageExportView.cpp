/*
 * Builds the screen that makes a collage on its start, shows it and shares it as a file. The
 * template lays out the parts and ties the buttons to the view. The finished texture in
 * generatedCollage_ feeds the display and unlocks sharing, which saves it as JPEG, hands the file
 * to the album, reports the result and opens a dialog.
 */
#include "media/collage/CollageExportView.h"

#include "engine/text/LocalizedString.h"
#include "foundation/analytics/PartyEvents.h"
#include "foundation/common/ImageUtils.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "foundation/ui/widgets/LoadingIndicator.h"
#include "media/collage/CollageDisplayView.h"
#include "media/collage/CollageGenerator.h"
#include "media/collage/FirstToFivePartyCollage.h"
#include "media/files/PartyFileManager.h"
#include "media/sharing/Album.h"

Template<CollageExportView> CollageExportView::StandardTemplate() {
    return ViewTemplate<CollageExportView>({.name = "CollageExport"}, [](CollageExportView& view) {
        // A small button with a safeY margin above and below; the collage begins under it.
        static constexpr float topHeight = 2 * Look::safeY + Look::smallButtonHeight;
        AddCourtFloor(view);
        UIRectangle& space = AddGroup(
            view, {.place = Stretched(Look::safeX, topHeight, Look::safeX, Look::safeY), .name = "Collage"});
        // Both share one space: the indicator is seen until the collage takes its place.
        view.loadingIndicator = AddLoadingIndicator(space);
        view.collageDisplayView = AddCollageDisplayView(space);

        Button& back = AddRoundButton(view,
            {.icon = "back",
                .kind = ButtonKind::Plain,
                .place = TopLeft({Look::safeX, Look::safeY}),
                .onClick = [&view] { view.OnTapBack(); }});
        Button& share = AddButton(view,
            {.label = Localized("button_share"),
                .icon = "share",
                .isSmall = true,
                .place = TopRight({Look::safeX, Look::safeY}),
                .name = "Share",
                .onClick = [&view] { view.OnTapExport(); }});
        view.object().Add<KeyboardController>().buttons = {{share, 0}, {back, 1}};
    });
}

void CollageExportView::OnStart() {
    // The coroutine gets a copy of the definition, so a later change on the view doesn't reach a
    // generation under way.
    if (definition)
        Forget(GenerateAndDisplayCollage(*definition));
}

Task<void> CollageExportView::GenerateAndDisplayCollage(ThumbnailCollageDefinition collage) {
    loadingIndicator->Do(TweenCommand::Restart);
    generatedCollage_ = co_await CollageGenerator::GenerateComposedThumbnailsTexture(collage);
    collageDisplayView->SetTexture(
        generatedCollage_, CollageDisplayViewModel::From(collage.compositionStrategy));
    // Switched off after the collage has been set, so the space isn't empty in between.
    loadingIndicator->object().SetActive(false);
}

void CollageExportView::OnTapExport() {
    // The pointer is passed by value and keeps the texture alive through the waits of the export.
    if (generatedCollage_)
        Forget(SaveTextureToFileAndExport(generatedCollage_));
}

static std::string ReportedName(Analytics::ShareResult result) {
    switch (result) {
    case Analytics::ShareResult::Shared:
        return "shared";
    case Analytics::ShareResult::NotShared:
        return "notShared";
    default:
        return "unknown";
    }
}

Task<void> CollageExportView::SaveTextureToFileAndExport(std::shared_ptr<Texture> collage) {
    const std::filesystem::path file = PartyFileManager::GetLocalJambooPartyCollageExportPath(
        FirstToFivePartyCollage::GetCurrentCollageGuid());
    // The file has to be written before it is shared from its path.
    co_await ImageUtils::SaveTextureAsync(collage, ImageUtils::OutputType::jpeg, file);
    const Album::Shared shared = co_await Album::Share(file, Album::Kind::Pictures);
    // Reported whatever the result, not just when it was shared.
    Analytics::TrackCollageExportSharePressed(ReportedName(shared.result), shared.target);

    const auto message = AlertDialogViewModel::JambooPartyCollageDownloadAlert();
    const Ref<AlertDialogView> dialog = co_await AlertDialogView::Open(*this, message);
    // The subscription needs a dialog to belong to and to close, so an empty reference is passed
    // over.
    if (dialog)
        message->onTapLeftButton.Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
}
