/*
 * Turns enumerators into names of tables and keys, fetches texts by them, and chooses a font for a
 * locale. Each LocalizationKey overload holds an array in the order of its enumeration and leaves
 * the lookup to Pick. LocalizedString in the header goes from there to GetTableString, which adds
 * the table's name and the arguments and asks Texts() for the text.
 */
#include "foundation/text/TableNameMethods.h"

#include "engine/text/Localization.h"

#include <stdexcept>

// The array's length is deduced, so the check follows when a name is added. An enumerator beyond
// the last name throws, but names in another order pass unnoticed.
template <class Enumeration, std::size_t count>
static std::string Pick(const char* const (&names)[count], Enumeration value, const char* parameter) {
    // A negative number turns into a huge one here, so this refuses -1 as well.
    if (std::size_t(value) >= count)
        throw std::out_of_range(parameter);
    return names[std::size_t(value)];
}

std::string TableNameMethods::LocalizationTable(TableName tableName) {
    static constexpr const char* names[] {
        "LocalizationTable", "VidirIrorLocalizationTable", "DribbleLocalizationTable"};
    return Pick(names, tableName, "tableName");
}

std::string TableNameMethods::LocalizationKey(SettingsViewKeys keys) {
    static constexpr const char* names[] {"settings_contact_support_content_footer"};
    return Pick(names, keys, "keys");
}

std::string TableNameMethods::LocalizationKey(GenericButtonKeys keys) {
    // Confirm, 0, and Ok, 6, share "button_ok", so one text serves both.
    static constexpr const char* names[] {
        "button_ok",
        "button_details",
        "button_cancel",
        "button_not_now",
        "button_settings",
        "button_save",
        "button_ok",
        "China_privacy_policy_agree",
        "China_privacy_policy_disagree",
        "jamboo_party_alert_stay_in_game",
        "button_remove",
    };
    return Pick(names, keys, "keys");
}

std::string TableNameMethods::LocalizationKey(SummaryKeys keys) {
    static constexpr const char* names[] {"summary_new_high_score", "summary_score", "summary_winner"};
    return Pick(names, keys, "keys");
}

std::string TableNameMethods::LocalizationKey(GameHistoryViewKeys keys) {
    static constexpr const char* names[] {"history_high_score", "history_all_sessions"};
    return Pick(names, keys, "keys");
}

std::string TableNameMethods::LocalizationKey(AlertDialogKeys keys) {
    // Read by position, not by likeness: AddressableNotEnoughSpaceContent is 25 and gives
    // "addressable_not_enough_space_alert_message".
    static constexpr const char* names[] {
        "download_video_dialog_title",
        "download_video_dialog_content",
        "offline_dialog_title",
        "offline_dialog_content",
        "incompatible_device_dialog_title",
        "incompatible_device_dialog_content",
        "incompatible_device_dialog_title_2",
        "incompatible_device_dialog_content_2",
        "video_delete_dialog_title",
        "video_delete_dialog_content",
        "video_delete_dialog_delete",
        "grant_camera_permission_title",
        "grant_camera_permission_content",
        "notify_me_collect_email_title",
        "notify_me_collect_email_message",
        "notify_me_collect_email_placeholder",
        "notify_me_success_title",
        "notify_me_success_message",
        "notify_me_enable_push_in_settings_title",
        "notify_me_enable_push_in_settings_message",
        "China_privacy_policy_title",
        "China_privacy_policy_content",
        "jamboo_party_stop_game_alert_title",
        "jamboo_party_stop_game_alert_content",
        "addressable_not_enough_space_alert_title",
        "addressable_not_enough_space_alert_message",
        "offline_and_cannot_continue_dialog_title",
        "offline_and_cannot_continue_dialog_content",
        "addressable_remove_cache_alert_title",
        "addressable_remove_cache_alert_message",
        "jamboo_party_download_collage_alert_title",
        "jamboo_party_download_collage_alert_content",
    };
    return Pick(names, keys, "keys");
}

std::string TableNameMethods::GetTableString(
    const std::string& key, TableName tableName, const std::vector<std::string>& arguments) {
    // Named by position: the arguments {"X", "Y"} become "0" = "X" and "1" = "Y", for "{0}" and
    // "{1}".
    TextArguments numbered;
    for (std::size_t i = 0; i < arguments.size(); ++i)
        numbered[std::to_string(i)] = arguments[i];
    return Texts().Text(LocalizationTable(tableName), key, numbered);
}

FontAsset TableNameMethods::GetLocaleTMPFont(
    std::string_view locale, const LocalizationFontSettings& fontSettings) {
    // Compared letter by letter, so "zh-CN" or "zh-Hant-TW" takes the fallback font.
    if (locale == "zh-Hant")
        return fontSettings.traditionalChineseFontAsset;
    if (locale == "zh-Hans")
        return fontSettings.simplifiedChineseFontAsset;
    // Both are empty by default, so only the Chinese locales name a face unless the settings say
    // more.
    return locale == "en" ? fontSettings.englishFontAsset : fontSettings.fallbackFontAsset;
}
