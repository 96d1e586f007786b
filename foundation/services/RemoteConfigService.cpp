/*
 * Keeps the last configuration that could be read and answers typed questions about it.
 * FetchConfigs records the request, replaces the values from a file and then raises
 * fetchCompleted; the getters look only at the values in memory, so they give their defaults until
 * a fetch has succeeded.
 */
#include "foundation/services/RemoteConfigService.h"

#include "engine/core/Assets.h"
#include "engine/core/DataFolder.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "foundation/Logger.h"

RemoteConfigService& RemoteConfigService::instance() {
    return World::Current().services.Get<RemoteConfigService>();
}

static Json ReadConfigs() {
    const std::filesystem::path own = DataFolder() / "remote-config.json";
    // Existence alone decides: if the file in the data folder is malformed, the one among the
    // assets is not tried.
    Json values = ParseJson(ReadFile(exists(own) ? own : AssetFile("remote-config.json")));
    return values.is_object() ? values : throw JsonError("Expected an object");
}

void RemoteConfigService::FetchConfigs(const Json& userAttributes, const Json& appAttributes) {
    file_.Write({{"environment", environmentId_}, {"user", customUserId_}, {"userAttributes", userAttributes},
        {"appAttributes", appAttributes}});
    // What holds if reading fails: Default when nothing was ever read, Cached when an earlier
    // fetch succeeded.
    Origin origin = values_.is_null() ? Origin::Default : Origin::Cached;
    try {
        // ReadConfigs throws before the assignment, so a failure leaves the old values whole.
        values_ = ReadConfigs();
        origin = Origin::Remote;
    } catch (const std::exception& error) {
        Logger::LogError("The remote configuration cannot be read: " + std::string(error.what()));
    }
    // Raised after a failure too, so whoever waits for the fetch can go on.
    fetchCompleted.Raise(origin);
}

template <class T> T RemoteConfigService::Read(const std::string& key, const T& otherwise) const {
    try {
        return ReadOptionalMember<T>(values_, key).value_or(otherwise);
    } catch (const JsonError& error) {
        Logger::LogError("A value of the remote configuration is of no use: " + std::string(error.what()));
        return otherwise;
    }
}

// Lists may also stand there as a text, as the service knows no other way.
Json RemoteConfigService::GetJson(const std::string& key, const std::string& otherwise) const {
    const Json* value = FindMember(values_, key);
    // A list is returned as it stands, while the text "[1,2]" is parsed into one. The default
    // takes the same way, so it must be JSON text itself.
    return value && !value->is_string() ? *value : ParseJson(Read(key, otherwise));
}

float RemoteConfigService::GetFloat(const std::string& key, float otherwise) const {
    return Read(key, otherwise);
}

bool RemoteConfigService::GetBool(const std::string& key, bool otherwise) const {
    return Read(key, otherwise);
}

std::string RemoteConfigService::assignmentId() const { return Read("assignmentId", std::string()); }
