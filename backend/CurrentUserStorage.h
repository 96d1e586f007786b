#pragma once

#include "backend/ParseCurrentUser.h"

#include <memory>

// Keeps the user of this installation from one run to the next. What is stored is the only key to an
// anonymous account, so it must neither get lost nor into a log.
class CurrentUserStorage {
public:
    std::shared_ptr<ParseCurrentUser> Load();
    void Save(const std::shared_ptr<ParseCurrentUser>& user); // none removes the stored one

private:
    bool isUnreadable_ = false; // there is a user, but the store fails to tell: only a new one replaces it
};
