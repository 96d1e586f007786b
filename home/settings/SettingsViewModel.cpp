/*
 * Starts from the stored preferences and passes each change of its two properties on to the store
 * and to the user properties of analytics, so a view only has to set them.
 */
#include "home/settings/SettingsViewModel.h"

#include "foundation/analytics/AnalyticsManager.h"
#include "foundation/settings/PlayerPrefsStore.h"

SettingsViewModel::SettingsViewModel()
    : saveVideo(PlayerPrefsStore::saveVideo.value()), selectedLocale(PlayerPrefsStore::selectedLocale()) {
    saveVideo.Subscribe(*this, [](bool isOn) {
        PlayerPrefsStore::saveVideo.Set(isOn);
        AnalyticsManager::shared().SetUserProperties({{"save_video", isOn}});
    });
    selectedLocale.Subscribe(*this, [](const std::string& code) {
        PlayerPrefsStore::SetSelectedLocale(code);
        AnalyticsManager::shared().SetUserProperties({{"locale", code}});
    });
}
