/*
 * Builds the settings, television help and product views from their templates, connects their taps
 * to the manager or to the next of these methods, and opens them. Control runs from the settings
 * to the help and from there to the products, one view opening the next. Handlers are connected
 * before the opening is awaited, so a tap made meanwhile finds them.
 */
#include "home/flows/SettingsFlow.h"

#include "home/HomeUISceneManager.h"
#include "home/settings/SettingsView.h"
#include "home/settings/SettingsViewModel.h"
#include "home/settings/TVHelpView.h"
#include "home/settings/TvProductsView.h"

Task<void> SettingsFlow::OpenSettingsView() {
    const Ref<SettingsView> view = manager.GetTemplate<SettingsView>().Instantiate(manager.object());
    const auto model = std::make_shared<SettingsViewModel>();
    view->SetViewModel(model);
    model->onTapWatchVideo.Subscribe(
        *this, WhileBusy::Drop, [this] { return manager.OpenSetupVideoView(false, Animated::Yes); });
    model->onTapTVHelp.Subscribe(*this, WhileBusy::Drop, [this] { return OpenTVHelpView(); });
    // The handler holds this very view, so a close tap closes the one it came from, whatever was
    // opened since.
    model->onTapClose.Subscribe(*this, WhileBusy::Drop, [this, view] { return manager.CloseView(view); });
    co_await manager.OpenView(view);
}

Task<void> SettingsFlow::OpenTVHelpView() {
    const Ref<TVHelpView> view = manager.GetTemplate<TVHelpView>().Instantiate(manager.object());
    const auto model = std::make_shared<TVHelpViewModel>();
    view->viewModel = model;
    model->onTapClose.Subscribe(*this, WhileBusy::Drop, [this, view] { return manager.CloseView(view); });
    model->onTapViewProducts.Subscribe(*this, WhileBusy::Drop, [this] { return OpenTvProductsView(); });
    co_await manager.OpenView(view);
}

Task<void> SettingsFlow::OpenTvProductsView() {
    const Ref<TvProductsView> view = manager.GetTemplate<TvProductsView>().Instantiate(manager.object());
    // This view has no separate model; the message broker is its own member.
    view->onTapClose.Subscribe(*this, WhileBusy::Drop, [this, view] { return manager.CloseView(view); });
    co_await manager.OpenView(view);
}
