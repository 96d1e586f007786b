#pragma once

#include "backend/ParseCurrentUser.h"

#include <memory>
#include <optional>

// Keeps the user of this installation from one run to the next. What is stored is the only key
// to an anonymous account, so it must neither get lost nor into a log.
class CurrentUserStorage {
public:
    explicit CurrentUserStorage(const std::string& backendName = "");

    std::shared_ptr<ParseCurrentUser> Load();
    void Save(const std::shared_ptr<ParseCurrentUser>& user); // none removes the stored one

    // What the user has logged in with.
    std::optional<std::string> FindAnonymousId() const;
    void SaveAnonymousId(const std::string& id);
    void ForgetAnonymousId(); // the next login makes a new account

private:
    const std::string userKey_;
    const std::string anonymousIdKey_;
    bool isUnreadable_ = false; // there is a user, but the store fails to tell: only a new one replaces it
};
