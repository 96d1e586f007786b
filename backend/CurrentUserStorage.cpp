/*
 * Keeps the current user, as JSON, and an anonymous id in the protected store, under keys that
 * differ by backend. Load falls back to the plain settings, and Save clears the copy there once
 * the protected store is up to date. The two share isUnreadable_: after a Load that failed in the
 * store, saving no user leaves everything as it is until a real user is saved.
 */
#include "backend/CurrentUserStorage.h"

#include "engine/core/Log.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/ProtectedStore.h"
#include "engine/storage/StorageError.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"

static std::string KeyFor(const std::string& what, const std::string& backendName) {
    return backendName.empty() ? what : what + " at " + backendName;
}

CurrentUserStorage::CurrentUserStorage(const std::string& backendName)
    : userKey_(KeyFor("ParseCurrentUser", backendName)),
      anonymousIdKey_(KeyFor("AnonymousId", backendName)) {}

// All of a text is masked in which the token cannot be found for certain.
static std::string WithoutToken(const std::string& text) {
    static constexpr std::string_view mask = "***";
    try {
        Json user = ParseJson(text);
        // The value is dropped, as the call is there for its check: a token that is missing or no
        // string leads to the catch, which masks the whole text.
        ReadMember<std::string>(user, "sessionToken");
        user["sessionToken"] = mask;
        return WriteJson(user);
    } catch (const JsonError&) {
        return text.empty() ? text : std::string(mask);
    }
}

static std::string FindStoredText(const std::string& key) {
    if (std::optional<std::string> text = Protected().Find(key))
        return *text;
    return Settings().Text(key); // where it was kept before
}

std::shared_ptr<ParseCurrentUser> CurrentUserStorage::Load() {
    isUnreadable_ = false;
    try {
        const std::string text = FindStoredText(userKey_);
        Logger::Log("Loaded currentUser data from storage: " + WithoutToken(text) + ".");
        // A blank text means that there is no user, and parsing it would only log an error.
        if (text.find_first_not_of(" \t\r\n") == text.npos)
            return nullptr;
        return std::make_shared<ParseCurrentUser>(FromJson<ParseCurrentUser>(ParseJson(text)));
    } catch (const StorageError& error) {
        // Only a failing store sets this. A text that was read but is no valid user does not, so
        // saving no user may still remove it.
        isUnreadable_ = true;
        Log(LogLevel::Error, error.what());
    } catch (const JsonError& error) {
        Log(LogLevel::Error, error.what());
    }
    return nullptr;
}

void CurrentUserStorage::Save(const std::shared_ptr<ParseCurrentUser>& user) {
    if (user) {
        const std::string text = WriteJson(ToJson(*user));
        Protected().Set(userKey_, text);
        isUnreadable_ = false;
        Logger::Log("Saved currentUser data to storage: " + WithoutToken(text) + ".");
    } else if (!isUnreadable_) {
        Protected().Delete(userKey_);
        Logger::Log("Removed currentUser data from storage.");
    } else {
        return;
    }
    // This comes last, so that an exception from the protected store leaves the old copy in place.
    // If the copy stayed after a removal, the next Load would find that user again.
    Settings().Delete(userKey_);
}

std::optional<std::string> CurrentUserStorage::FindAnonymousId() const {
    try {
        return Protected().Find(anonymousIdKey_);
    } catch (const StorageError& error) {
        Log(LogLevel::Error, error.what());
        return std::nullopt;
    }
}

void CurrentUserStorage::SaveAnonymousId(const std::string& id) { Protected().Set(anonymousIdKey_, id); }

void CurrentUserStorage::ForgetAnonymousId() { Protected().Delete(anonymousIdKey_); }
