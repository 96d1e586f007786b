/*
 * Ties the controls of the settings to the view model, the current locale, the stored preferences
 * and analytics. The template must have filled the control fields before SetViewModel and OnStart
 * use them, and SetViewModel must come before the taps that publish through the model. A tap on a
 * language marks its toggle, then changes the locale, stores it and reports it; the changed locale
 * in turn rebuilds the footer.
 */
#include "home/settings/SettingsView.h"

#include "engine/text/Localization.h"
#include "engine/text/LocalizedString.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/configuration/BuildInfo.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/ui/widgets/Switch.h"
#include "home/WebAddresses.h"
#include "home/settings/SettingsViewModel.h"
#include "home/settings/SupportMail.h"

#include <fmt/format.h>

void SettingsView::SetViewModel(std::shared_ptr<SettingsViewModel> model) {
    viewModel_ = std::move(model);
    // The switch takes the model's value before it is subscribed to, so its own default cannot
    // overwrite the stored choice.
    toggleSwtich->value.Set(viewModel_->saveVideo.value());
    toggleSwtich->value.Subscribe(*this, [this](bool isOn) { viewModel_->saveVideo.Set(isOn); });
    // The footer is pieced together from translated parts, so it has to be built again for each
    // locale.
    Texts().locale.Subscribe(*this, [this](const std::string&) { ShowFooter(); });
}

void SettingsView::OnStart() {
    SetUpLanguages();
    Analytics::VisitSettings();
}

// Without an address the whole piece is empty, its leading dot included, so the footer shows no
// trace of the missing page.
static std::string FooterLink(const std::string& address, const char* textKey) {
    return address.empty() ? "" : fmt::format("  •  <link={}>{}</link>", address, Localized(textKey).Text());
}

void SettingsView::ShowFooter() {
    const WebAddresses& addresses = WebAddresses::Current();
    footer->SetText(
        Localized("settings_footer")
            .With("version", AppVersion())
            .With("privacy", FooterLink(addresses.privacyPolicyAddress, "settings_privacy_policy"))
            .With("terms", FooterLink(addresses.termsOfUseAddress, "settings_terms_of_use"))
            .Text());
}

// ---- The language ------------------------------------------------------------------------------------

std::string SettingsView::GetLanguageToggleText(const std::string& locale) {
    static const std::map<std::string, std::string> texts {
        {"en", "EN"}, {"zh-Hans", "简"}, {"zh-Hant", "繁"}};
    // "en" gives "EN"; a locale that is not listed, such as "fr", gives an empty text.
    const auto text = texts.find(locale);
    return text == texts.end() ? "" : text->second;
}

void SettingsView::SetUpLanguages() {
    const std::vector<std::string>& locales = Texts().locales();
    if (languageToggles.empty())
        return;
    // Toggles and locales are paired by their index, so with three locales and two toggles none is
    // connected.
    if (locales.size() != languageToggles.size()) {
        Log(LogLevel::Warning,
            "The number of language toggles is not equal to the number of available locales!");
        return;
    }
    for (std::size_t index = 0; index < locales.size(); ++index) {
        const std::string locale = locales[index];
        Toggle& toggle = *languageToggles[index];
        toggle.object().FindInChildren<Label>()->SetText(GetLanguageToggleText(locale));
        toggle.changed.Subscribe(*this, [this, locale](bool) { OnClickLanguageToggle(locale); });
        languageTogglesDict[locale] = toggle;
    }
    ShowLanguage(Texts().locale.value());
    // The current locale must be one of those just paired, as at throws for a key that the map
    // lacks.
    Select(languageTogglesDict.at(Texts().locale.value())->object());
}

void SettingsView::ShowLanguage(const std::string& locale) {
    for (const auto& [code, toggle] : languageTogglesDict) {
        // Set silently, so that marking the toggles does not call OnClickLanguageToggle again.
        toggle->SetSilently(code == locale);
        toggle->object().FindInChildren<Label>()->color = toggle->isOn() ? black : white;
    }
}

void SettingsView::OnClickLanguageToggle(const std::string& targetLocale) {
    ShowLanguage(targetLocale); // the chosen one stays on when it is tapped again
    // A tap on the current language ends here and is neither stored nor reported.
    if (targetLocale == Texts().locale.value())
        return;
    Texts().locale.Set(targetLocale);
    PlayerPrefsStore::SetSelectedLocale(targetLocale);
    Analytics::TrackDeviceLocalePrompt(targetLocale);
}

// ---- The other entries -------------------------------------------------------------------------------

void SettingsView::OnTapCloseButton() { viewModel_->onTapClose.Publish(); }

// Where this leads is up to the subscribers of the view model; the web pages further down are
// opened right here.
void SettingsView::OnWatchVideo() {
    viewModel_->onTapWatchVideo.Publish();
    Analytics::DidTapWatchSetupVideo();
}

void SettingsView::OnTVHelp() { viewModel_->onTapTVHelp.Publish(); }

void SettingsView::OnTapSaveHighlightVideoInfoButton() {
    OpenAddress(WebAddresses::Current().privacyInformationAddress);
}

void SettingsView::OnOpenFAQs() {
    OpenAddress(WebAddresses::Current().faqAddress);
    Analytics::DidTapFAQs();
}

void SettingsView::OnContactSupport() {
    OpenAddress(SupportMail::Link());
    Analytics::DidTapContactSupport();
}
