/*
 * Copies the account's fields into the input of the update mutation; optional ones without a
 * usable value stay unset there.
 */
#include "backend/ParseCurrentUser.h"

#include "backend/generated/InputTypes.h"
#include "foundation/Logger.h"

// Missing, empty and "  " all count as blank: without any other character find_first_not_of gives
// npos.
static bool IsBlank(const std::optional<std::string>& text) {
    return !text || text->find_first_not_of(" \t\r\n") == text->npos;
}

UpdateUserFieldsInput ParseCurrentUser::ToUpdateUserFieldsInput() const {
    UpdateUserFieldsInput input;
    input.username = username;
    if (eloRatingRecordForVidirIror)
        input.eloRatingRecordForVidirIror =
            std::make_shared<const Json>(ToJson(*eloRatingRecordForVidirIror));
    if (!IsBlank(screenNameForVidirIror)) {
        Logger::Log("Setting ScreenNameForVidirIror");
        input.screenNameForVidirIror = screenNameForVidirIror;
    }
    // Tests whether there is a choice, not which: false is sent too.
    if (audioChatForVidirIror)
        input.audioChatForVidirIror = audioChatForVidirIror;
    if (!IsBlank(contactEmail))
        input.contactEmail = contactEmail;
    Logger::Log("ToUpdateUserFieldsInput = " + WriteJson(ToJson(input)));
    return input;
}
