#include "home/settings/SettingsViewModel.h"

#include "engine/text/Localization.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/settings/PlayerPrefsStore.h"

static std::string StoredOrShownLocale() {
    const std::string stored = PlayerPrefsStore::selectedLocale();
    return stored.empty() ? Texts().locale.value() : stored;
}

SettingsViewModel::SettingsViewModel()
    : saveVideo(PlayerPrefsStore::saveVideo.value()), selectedLocale(StoredOrShownLocale()) {
    saveVideo.Subscribe(*this, [](bool isOn) {
        PlayerPrefsStore::saveVideo.Set(isOn);
        AnalyticsManager::shared().SetUserProperties({{"save_video", isOn}});
    });
    selectedLocale.Subscribe(*this, [](const std::string& code) {
        PlayerPrefsStore::SetSelectedLocale(code);
        AnalyticsManager::shared().SetUserProperties({{"locale", code}});
    });
}
