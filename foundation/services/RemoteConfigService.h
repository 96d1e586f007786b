#pragma once

#include "engine/async/Event.h"
#include "foundation/services/ServiceFile.h"

// The service where developers switch something for all installations or a share of them. On this machine the
// switches come from the file "remote-config.json" in the data folder, or else among the assets.
class RemoteConfigService {
public:
    // Where the values that are in force after a fetch come from. Without a file that can be read, those of
    // the last one stay.
    enum class Origin { Default, Cached, Remote };

    static RemoteConfigService& instance();

    Event<Origin> fetchCompleted;

    void SetEnvironmentId(const std::string& id) { environmentId_ = id; }
    void SetCustomUserId(const std::string& id) { customUserId_ = id; }
    void FetchConfigs(const Json& userAttributes, const Json& appAttributes);

    // Of the values in force. One that is missing or of another kind gives the other value.
    Json GetJson(const std::string& key, const std::string& otherwise) const;
    float GetFloat(const std::string& key, float otherwise) const;
    bool GetBool(const std::string& key, bool otherwise) const;
    std::string assignmentId() const; // which share of installations this one fell into

private:
    template <class T> T Read(const std::string& key, const T& otherwise) const;

    std::string environmentId_;
    std::string customUserId_;
    Json values_; // none before the first fetch
    ServiceFile file_ {"remote-config"};
};
