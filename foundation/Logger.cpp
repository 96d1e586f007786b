#include "foundation/Logger.h"

#include "engine/core/Log.h"
#include "engine/core/ProcessValue.h"
#include "engine/device/Device.h"
#include "foundation/common/CurrentUserId.h"
#include "foundation/configuration/RemoteConfigManager.h"
#include "foundation/configuration/Utils.h"
#include "foundation/services/ServiceFile.h"
#include "foundation/settings/PlayerPrefsStore.h"

#include <algorithm>
#include <atomic>

static std::atomic<bool> shouldLogToBugfender = false;

// Lines of a new World begin unwatched, too.
struct Reset {
    Reset() { shouldLogToBugfender = false; }
};
static ProcessValue<Reset> reset;

static void Write(LogLevel level, std::string_view message) {
    if (level == LogLevel::Error || Utils::isEditor() || shouldLogToBugfender)
        Log(level, message);
    if (shouldLogToBugfender)
        ServiceFile("log").Write(
            {{"level", level == LogLevel::Error ? "error" : "debug"}, {"tag", "Zumalo"}, {"text", message}});
}

void Logger::Log(std::string_view message) { Write(LogLevel::Line, message); }
void Logger::LogError(std::string_view message) { Write(LogLevel::Error, message); }

void Logger::Initialize() {
    RemoteConfigManager::instance().remoteConfig.Subscribe(
        {}, [](const RemoteConfig&) { HandleRemoteConfigUpdate(); });
}

void Logger::HandleRemoteConfigUpdate() {
    shouldLogToBugfender = DetermineShouldLogToBugfender();
    Log(std::string(shouldLogToBugfender ? "Enabled" : "Disabled") + " sending logs to Bugfender.");
}

bool Logger::DetermineShouldLogToBugfender() {
    if (Utils::isEditor())
        return false;

    const RemoteConfig& config = RemoteConfigManager::instance().remoteConfig.value();
    const std::vector<std::string>& users = config.bugfenderWhitelistUserIds;
    if (!CurrentUserId().empty() && std::find(users.begin(), users.end(), CurrentUserId()) != users.end())
        return true;

    const std::string& model = ThisDevice().machine.model;
    for (const std::string& entry : config.bugfenderWhitelistDeviceModels)
        if (!model.empty() && entry.find(model) != entry.npos)
            return true;

    return PlayerPrefsStore::userSeed() <= config.bugfenderSampleRate;
}
