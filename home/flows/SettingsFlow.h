#pragma once

#include "engine/async/Task.h"
#include "home/flows/HomeFlow.h"

// The settings, and the help for televisions that they lead to.
class SettingsFlow : public HomeFlow {
public:
    using HomeFlow::HomeFlow;

    Task<void> OpenSettingsView();
    Task<void> OpenTVHelpView();
    Task<void> OpenTvProductsView();
};
