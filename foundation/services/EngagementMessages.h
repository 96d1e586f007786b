#pragma once

#include "foundation/services/ServiceFile.h"

// The service that writes to players, chosen by what they have done. It knows texts only.
class EngagementMessages {
public:
    using Texts = std::vector<std::pair<std::string, std::string>>;

    void LogCustomEvent(const std::string& eventName, const Texts& properties);
    void SetCustomUserAttribute(const std::string& key, const std::string& value);
    void ChangeUser(const std::string& userId) { file_.Write({{"user", userId}}); }
    void AddUserAlias(const std::string& alias, const std::string& label) {
        file_.Write({{"alias", alias}, {"label", label}});
    }
    void SetUserEmail(const std::string& email) { file_.Write({{"email", email}}); }

private:
    ServiceFile file_ {"messages"};
};

// "True", "1.5", "null"; lists and objects as JSON.
std::string TextOf(const Json& value);
EngagementMessages::Texts TextsOf(const Json& properties); // none if that is no object
Json ToObject(const EngagementMessages::Texts& texts);
