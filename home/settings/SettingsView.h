#pragma once

#include "engine/scene/Template.h"
#include "foundation/ui/View.h"

#include <map>

class Button;
class Label;
class SettingsViewModel;
class Switch;
class Toggle;

// The language, whether videos are kept, and the ways to help and to the legal pages.
class SettingsView : public View {
public:
    // Set by the template
    Ref<Switch> toggleSwtich; // keeps videos
    Ref<Label> footer;
    std::vector<Ref<Toggle>> languageToggles; // in the order of the locales

    std::map<std::string, Ref<Toggle>> languageTogglesDict; // by their locales

    static Template<SettingsView> StandardTemplate();

    void SetViewModel(std::shared_ptr<SettingsViewModel> model);
    const std::shared_ptr<SettingsViewModel>& viewModel() const { return viewModel_; }

    void OnTapCloseButton();
    void OnWatchVideo();
    void OnTVHelp();
    void OnTapSaveHighlightVideoInfoButton();
    void OnOpenFAQs();
    void OnContactSupport();

    static std::string GetLanguageToggleText(const std::string& locale);
    void OnClickLanguageToggle(const std::string& targetLocale);

protected:
    void OnStart() override;

private:
    void ShowFooter();
    void SetUpLanguages();
    void ShowLanguage(const std::string& locale);

    std::shared_ptr<SettingsViewModel> viewModel_;
};
