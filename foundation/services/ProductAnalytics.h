#pragma once

#include "foundation/services/ServiceFile.h"

// The service that counts events, with all that was said of the application and its user until then.
class ProductAnalytics {
public:
    void SetProject(const std::string& token) { Write("project", token); }

    void Track(const std::string& eventName, const Json& properties);

    // Sent with every event from now on.
    void RegisterSuperProperty(const std::string& key, const Json& value) { superProperties_[key] = value; }

    void SetUserProperties(const Json& properties) { Write("set_user_properties", properties); }
    void SetUserPropertiesOnce(const Json& properties) { Write("set_user_properties_once", properties); }

    void Identify(const std::string& userId) { Write("identify", userId); }
    void Alias(const std::string& userId) { Write("alias", userId); }

    // Forgets the user.
    void Reset();

private:
    void Write(const std::string& what, const Json& value) const { file_.Write({{what, value}}); }

    Json superProperties_ = Json::object();
    ServiceFile file_ {"analytics"};
};
