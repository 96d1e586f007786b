#pragma once

#include "foundation/catalogue/GameId.h"
#include "foundation/settings/AdaptiveQualityState.h"
#include "foundation/settings/JumpGameRecords.h"
#include "foundation/settings/PoseDetectionTestResult.h"

#include <glm/glm.hpp>

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Everything this installation remembers, by name: `if (PlayerPrefsStore::saveVideo.value())`. Every read
// goes to the store, every write is lasting at once.
namespace PlayerPrefsStore {

struct Flag {
    std::string_view key;
    bool otherwise = false; // its value until it is first set

    bool value() const;
    void Set(bool value) const;
};

struct Integer {
    std::string_view key;

    int value() const;
    void Set(int value) const;
};

struct Text {
    std::string_view key;

    std::string value() const;
    void Set(const std::string& value) const;
};

inline constexpr Flag showGameMetadata {"showGameMetadata"};
inline constexpr Flag saveVideo {"saveVideo", true};
inline constexpr Flag hasShownSaveVideoTooltip {"hasShownSaveVideoTooltip"};
inline constexpr Flag hasShownVqmSurvey {"hasShownVQMSurveyV2"};
inline constexpr Flag canAccessJambooParty {"canAccessJambooParty"};
inline constexpr Flag shownJambooPartyOnboardingDialogue {"shownJambooPartyOnboardingDialogue"};
inline constexpr Flag shownJambooPartyRemovalSurvey {"shownJambooPartyRemovalSurvey"};
inline constexpr Flag agreedOnChinaPrivacyPolicy {"agreedOnChinaPrivacyPolicy"};
inline constexpr Flag shownDribbleOnboardingDialogue {"shownDribbleOnboardingDialogue"};
inline constexpr Flag hasFirstActivity {"hasFirstActivity"};
inline constexpr Flag hasExportedVideo {"hasExportedVideo"};
inline constexpr Flag hasHighEngagement7d {"hasHighEngagement7d"};
inline constexpr Flag hasHighEngagement14d {"hasHighEngagement14d"};

inline constexpr Integer shouldShowJambooPartyBetaSurvey {"shouldShowJambooPartyBetaSurvey"};
inline constexpr Text photonBestRegionSummary {"photonBestRegionSummary"};

bool shownNativePushNotificationAlertFromTeaser();
void SetShownNativePushNotificationAlertFromTeaser(bool isShown);

bool showInGameProfileDevUIAtLaunch(); // never in a production build
void SetShowInGameProfileDevUIAtLaunch(bool isShown);

// Code of the language that the user chose, or nothing.
std::string selectedLocale();
void SetSelectedLocale(const std::string& code);

// The pose model that the speed check chose.
std::optional<PoseDetectionTestResult> poseDetectionTestResultToSelect();
void SetPoseDetectionTestResultToSelect(const std::optional<PoseDetectionTestResult>& result);

std::map<GameId, int> flexiblePlayerSettings(); // how many players the user prefers
void SetFlexiblePlayerSettings(const std::map<GameId, int>& playerCounts);

std::map<GameId, int> LastPlayedGameVersions();
int GetLastPlayedGameVersion(GameId gameId); // 0 if it was never played
void SetPlayedGameVersion(GameId gameId, int version);

std::map<GameId, AdaptiveQualityState> adaptiveQualitySettings();
void SetAdaptiveQualitySettings(const std::map<GameId, AdaptiveQualityState>& states);

std::vector<std::string> playedJambooPartyMiniGameIds();
void SetPlayedJambooPartyMiniGameIds(const std::vector<std::string>& ids);

// From 0 to 1, drawn once for this installation.
float userSeed();
void SetUserSeed(float seed);

// Where downloadable content comes from.
std::string addressableDefaultBucketPath();
void ToggleAddressableDefaultBucketPath();

void DeleteAll();

namespace BunnyHop {

using ::BunnyHop::JumpLevelRecord;

constexpr int latestVersion = 1;

using Records = std::map<std::string, JumpLevelRecord>; // by level path

std::optional<Records> bunnyHopRecords();
void SetBunnyHopRecordForLevel(const JumpLevelRecord& record, const std::string& levelPath);
bool hasExistingRecords();

int lastVisitedUpdateDialogVersion();
int lastVisitedGameSceneVersion();
void VisitUpdateDialog();
void VisitGameScene();
bool shouldShowNewLevelDialog();
bool shouldShowNewLevelRibbon();

} // namespace BunnyHop

namespace JumpRope {

using ::JumpRope::FarmState;

struct AllTimeStats {
    int jumpCount = 0;
    float totalTime = 0;
};

AllTimeStats allTimeStats();
void SetAllTimeStats(const AllTimeStats& stats);

inline constexpr Integer maxJumpCount {"Tarn.JumpRope.MaxJumpCount"};

namespace Keys {

std::string GetCharacterIdKey(FarmState state);
std::string GetOffsetKeyPrefix(FarmState state); // ".x" and ".y" follow

} // namespace Keys

std::string GetCharacterId(FarmState state);
void SetCharacterId(FarmState state, const std::string& characterId);

glm::vec2 GetOffset(FarmState state, glm::vec2 defaultOffset);
void SetOffset(FarmState state, glm::vec2 offset);

} // namespace JumpRope

} // namespace PlayerPrefsStore
