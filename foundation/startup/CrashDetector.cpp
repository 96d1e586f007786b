/*
 * Judges at launch how the last run ended, from facts that it keeps in the settings while the
 * application runs. The constructor reports the old facts, clears them and begins new ones; after
 * that Set records each change as it happens. A last run that was active and never announced its
 * end counts as a crash. SetLaunchParameters has to be called in each run, since construction
 * leaves the versions and the start time empty.
 */
#include "foundation/startup/CrashDetector.h"

#include "engine/core/DateTime.h"
#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/configuration/BuildInfo.h"
#include "foundation/startup/AppState.h"

static constexpr CrashDetector::Key allKeys[] = {CrashDetector::Key::appVersion,
    CrashDetector::Key::osVersion, CrashDetector::Key::appStartTime, CrashDetector::Key::activeScene,
    CrashDetector::Key::appState, CrashDetector::Key::appWillTerminate};

static std::string StoredKey(CrashDetector::Key key) { return "CrashDetector:" + std::string(NameOf(key)); }

CrashDetector& CrashDetector::instance() { return World::Current().services.Get<CrashDetector>(); }

CrashDetector::CrashDetector() {
    // Must come first, because the loop below erases the facts that it reads.
    ReportLastRun();
    for (const Key key : allKeys)
        Set(key, std::nullopt);
    // Active from the start, so an end before the first focus event still counts as a crash.
    Set(Key::appState, std::string(ToAnalyticsString(AppState::Active)));
    World::Current().scenes.activeSceneChanged.Subscribe(
        *this, [this](const Ref<SceneObject>& scene) { Set(Key::activeScene, scene->name); });
    Logger::Log("Initialized CrashDetector.");
}

void CrashDetector::ReportLastRun() const {
    Json facts;
    for (const Key key : allKeys) {
        const std::optional<std::string> value = Get(key);
        // A missing fact is sent as null.
        facts[NameOf(key)] = value ? Json(*value) : Json();
    }
    // A missing version equals no text, so the very first run gives false.
    facts["crash_same_app_version"] = Get(Key::appVersion) == GetAppVersion();
    facts["crash_same_os_version"] = Get(Key::osVersion) == GetOSVersion();
    Analytics::CrashDetection(facts);

    if (Get(Key::appState) == ToAnalyticsString(AppState::Active) && !Get(Key::appWillTerminate)) {
        Logger::Log("Detected app was terminated abnormally.");
        Analytics::AppWasCrashed(facts);
    }
}

std::optional<std::string> CrashDetector::Get(Key key) const {
    const std::string name = StoredKey(key);
    // Has tells a missing fact from an empty text.
    return Settings().Has(name) ? std::optional(Settings().Text(name)) : std::nullopt;
}

void CrashDetector::Set(Key key, const std::optional<std::string>& value) {
    if (value)
        Settings().SetText(StoredKey(key), *value);
    else
        Settings().Delete(StoredKey(key));
}

void CrashDetector::SetLaunchParameters() {
    Set(Key::appVersion, GetAppVersion());
    Set(Key::osVersion, GetOSVersion());
    Set(Key::appStartTime, std::to_string(DateTime::UtcNow().unixSeconds()));
}

std::string CrashDetector::GetAppVersion() { return AppVersion(); }
std::string CrashDetector::GetOSVersion() { return ThisDevice().machine.system; }
