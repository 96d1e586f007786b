/*
 * Shows the home screen over a court floor, with its last tiles posing as downloads. The view gets
 * its model and is opened at once, while the download states wait for a callback, because the
 * tiles they belong to are not there yet.
 */
#include "app/showcase/TilePage.h"

#include "engine/content/ContentPackages.h"
#include "engine/ui/Elements.h"
#include "foundation/ui/ViewManager.h"
#include "foundation/ui/widgets/CourtFloor.h"
#include "home/HomeView.h"
#include "home/HomeViewModel.h"

static void ShowDownloads(const HomeView& view) {
    constexpr std::int64_t megabyte = 1 << 20;
    const PackageDownload downloads[] {
        {.totalBytes = 150 * megabyte, .receivedBytes = 93 * megabyte}, {.status = DownloadStatus::Failed}};
    const std::size_t count = std::min(std::size(downloads), view.tiles.size());
    // Counts from the end: the last tile shows 93 of 150 megabytes, 62%, and the one before it a
    // failure. The minimum above covers lists of fewer than two tiles.
    for (std::size_t i = 0; i < count; ++i)
        view.tiles[view.tiles.size() - 1 - i]->UpdateWithDownloadHandle(downloads[i]);
}

void AddTilePage(SceneObject& scene, const std::vector<Template<GameTile>>& tiles) {
    AddCourtFloor(AddScreen(scene, {.name = "Floor", .order = -1}));
    ViewManager& manager = scene.Add("Views").Add<ViewManager>();
    HomeView& view = HomeView::StandardTemplate(tiles, {}).Instantiate(manager.object());
    view.SetModel(std::make_shared<HomeViewModel>(12));
    view.CallAfter(0, [&view] { ShowDownloads(view); }); // when the tiles are there
    Forget(manager.OpenView(view, Animated::No));
}
