#pragma once

#include "engine/async/Lifetime.h"

#include <optional>
#include <string>

// Finds out whether the last run ended as it should. Every run keeps a few facts in the stored settings; the
// first use in the next one reports them, and begins anew. A run that was in the foreground and did not quit
// has crashed.
class CrashDetector {
public:
    // Facts are stored by their names.
    enum class Key { appVersion, osVersion, appStartTime, activeScene, appState, appWillTerminate };

    static CrashDetector& instance();
    CrashDetector();

    std::optional<std::string> Get(Key key) const;
    void Set(Key key, const std::optional<std::string>& value); // nothing deletes it

    void SetLaunchParameters();

    static std::string GetAppVersion();
    static std::string GetOSVersion();

    operator const CancellationToken&() const { return lifetime_; }

private:
    void ReportLastRun() const;

    Lifetime lifetime_;
};
