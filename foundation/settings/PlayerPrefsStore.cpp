/*
 * Reads and writes named settings through Settings(), giving each a form that the store can hold:
 * a number, a text, or JSON in a text. Plain values go straight to their key, while maps, lists
 * and records go in through StoreJson and come out through ReadStored, which treats damaged text
 * as nothing stored. No value is cached here, so changing one entry of a map means reading the
 * whole map and writing it back. Keys and JSON member names are the lasting format: renaming one
 * loses its stored value.
 */
#include "foundation/settings/PlayerPrefsStore.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/storage/JsonRecord.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/Logger.h"
#include "foundation/configuration/Utils.h"
#include "foundation/content/AddressableURLEvaluation.h"

#include <fmt/format.h>

namespace PlayerPrefsStore {

// The default stands in as 1 or 0 when the key is missing, and a stored number other than 1 reads
// as false.
bool Flag::value() const { return Settings().Integer(key, otherwise) == 1; }
void Flag::Set(bool value) const { Settings().SetInteger(key, value); }

int Integer::value() const { return Settings().Integer(key); }
void Integer::Set(int value) const { Settings().SetInteger(key, value); }

std::string Text::value() const { return Settings().Text(key); }
void Text::Set(const std::string& value) const { Settings().SetText(key, value); }

// ---- JSON in a text --------------------------------------------------------------------------------

// A document that cannot be read, whoever has written it, is as good as none.
template <class Read>
static auto ReadStored(std::string_view key, Read read) -> std::optional<decltype(read(Json()))> {
    const std::string text = Settings().Text(key);
    if (text.empty())
        return std::nullopt;
    // Parsing and conversion both run inside the try, so well-formed JSON of the wrong shape, such
    // as a text where a number belongs, also ends as nothing stored.
    try {
        return read(ParseJson(text));
    } catch (const JsonError& error) {
        Logger::LogError(fmt::format("The stored setting \"{}\" is damaged: {}", key, error.what()));
        Settings().SetText(std::string(key) + ".damaged", text); // set aside: the next write replaces it
        return std::nullopt;
    }
}

static void StoreJson(std::string_view key, const Json& json) { Settings().SetText(key, WriteJson(json)); }

// Maps by game have the names of the games as their members. Those of games that are no more are passed over.
template <class Value> static std::map<GameId, Value> ReadByGame(std::string_view key) {
    // Only members with a known game name reach the map. A caller that stores the result again, as
    // SetPlayedGameVersion does, drops the others from the text for good.
    const auto read = [](const Json& stored) {
        std::map<GameId, Value> values;
        for (const auto& [name, value] : stored.items())
            if (const std::optional<GameId> game = GameIdMethods::FromName(name))
                values[*game] = FromJson<Value>(value);
        return values;
    };
    return ReadStored(key, read).value_or(std::map<GameId, Value>());
}

template <class Value> static void StoreByGame(std::string_view key, const std::map<GameId, Value>& values) {
    Json json = Json::object();
    for (const auto& [game, value] : values)
        json[std::string(GameIdMethods::Name(game))] = ToJson(value);
    StoreJson(key, json);
}

// ---- Settings of their own form --------------------------------------------------------------------

constexpr std::string_view teaserKey = "shownNativePushNotificationAlertFromTeaser";

// Only the exact text "True" counts, so a missing key reads as false and the setter must keep that
// spelling.
bool shownNativePushNotificationAlertFromTeaser() { return Settings().Text(teaserKey) == "True"; }

void SetShownNativePushNotificationAlertFromTeaser(bool isShown) {
    Settings().SetText(teaserKey, isShown ? "True" : "False");
}

constexpr Flag profileViewFlag {"showInGameProfileDevUIAtLaunch"};

// A production build ignores the stored flag but does not clear it.
bool showInGameProfileDevUIAtLaunch() { return !Utils::isProduction() && profileViewFlag.value(); }
void SetShowInGameProfileDevUIAtLaunch(bool isShown) { profileViewFlag.Set(isShown); }

constexpr std::string_view localeKey = "selected-locale";

std::string selectedLocale() { return Settings().Text(localeKey); }
void SetSelectedLocale(const std::string& code) { Settings().SetText(localeKey, code); }

constexpr std::string_view testResultKey = "poseDetectionTestResultToSelect";

std::optional<PoseDetectionTestResult> poseDetectionTestResultToSelect() {
    // The processor type is stored as its number, so renumbering ProcessorType would change what
    // stored results mean.
    return ReadStored(testResultKey, [](const Json& json) {
        return PoseDetectionTestResult {ReadMember<std::string>(json, "modelName"),
            ReadMember<double>(json, "averageFPS"), ProcessorType(ReadMember<int>(json, "processorType"))};
    });
}

void SetPoseDetectionTestResultToSelect(const std::optional<PoseDetectionTestResult>& result) {
    if (result)
        StoreJson(testResultKey,
            {{"modelName", result->modelName}, {"averageFPS", result->averageFPS},
                {"processorType", int(result->processorType)}});
    else
        Settings().Delete(testResultKey);
}

constexpr std::string_view playerCountsKey = "flexiblePlayerPreference";

std::map<GameId, int> flexiblePlayerSettings() { return ReadByGame<int>(playerCountsKey); }

void SetFlexiblePlayerSettings(const std::map<GameId, int>& playerCounts) {
    StoreByGame(playerCountsKey, playerCounts);
}

constexpr std::string_view versionsKey = "lastPlayedGameVersions";

std::map<GameId, int> LastPlayedGameVersions() { return ReadByGame<int>(versionsKey); }

int GetLastPlayedGameVersion(GameId gameId) {
    const std::map<GameId, int> versions = LastPlayedGameVersions();
    const auto found = versions.find(gameId);
    return found == versions.end() ? 0 : found->second;
}

void SetPlayedGameVersion(GameId gameId, int version) {
    // The other games keep their versions because the whole map is read first. If the stored text
    // is damaged, the map starts empty and this write replaces the text.
    std::map<GameId, int> versions = LastPlayedGameVersions();
    versions[gameId] = version;
    StoreByGame(versionsKey, versions);
}

constexpr std::string_view qualityKey = "adaptiveQualitySettings";

std::map<GameId, AdaptiveQualityState> adaptiveQualitySettings() {
    std::map<GameId, AdaptiveQualityState> states;
    // Three numbers stand for one state, read by position in the order that
    // SetAdaptiveQualitySettings writes them. A shorter list gives the default state, so [1,2] is
    // dropped while [1,2,3] becomes {1, 2, 3}; numbers after the third are ignored.
    for (const auto& [game, numbers] : ReadByGame<std::vector<int>>(qualityKey))
        states[game] = numbers.size() < 3 ? AdaptiveQualityState()
                                          : AdaptiveQualityState {numbers[0], numbers[1], numbers[2]};
    return states;
}

void SetAdaptiveQualitySettings(const std::map<GameId, AdaptiveQualityState>& states) {
    std::map<GameId, std::vector<int>> numbers;
    for (const auto& [game, state] : states)
        numbers[game] = {state.index, state.numberOfSamplesToIncrease, state.numberOfSamplesToDecrease};
    StoreByGame(qualityKey, numbers);
}

constexpr std::string_view miniGamesKey = "playedJambooPartyMiniGameIds";

std::vector<std::string> playedJambooPartyMiniGameIds() {
    return ReadStored(miniGamesKey, FromJson<std::vector<std::string>>).value_or(std::vector<std::string>());
}

void SetPlayedJambooPartyMiniGameIds(const std::vector<std::string>& ids) {
    Log(LogLevel::Line, "Ormund: updating played mini game ids...");
    StoreJson(miniGamesKey, ToJson(ids));
}

constexpr std::string_view seedKey = "playerSeed";

float userSeed() {
    // Zero, which a missing key also reads as, means that no seed was drawn yet. Storing the drawn
    // number makes later calls give the same one, and SetUserSeed(0) brings a new draw.
    if (Settings().Float(seedKey) == 0)
        SetUserSeed(Rng().Between(0, 1));
    return Settings().Float(seedKey);
}

void SetUserSeed(float seed) { Settings().SetFloat(seedKey, seed); }

constexpr std::string_view bucketKey = "addressableDefaultBucketPath";

std::string addressableDefaultBucketPath() {
    // A stored path wins over the default of the build. The default is not written, so until a
    // toggle it follows the current build and buckets.
    const AddressableURLEvaluation::Buckets& buckets = AddressableURLEvaluation::buckets();
    return Settings().Text(bucketKey, Utils::isChinaBuild() ? buckets.ossBucketPath : buckets.gcsBucketPath);
}

void ToggleAddressableDefaultBucketPath() {
    const AddressableURLEvaluation::Buckets& buckets = AddressableURLEvaluation::buckets();
    const std::string old = addressableDefaultBucketPath();
    // Any path other than the gcs one, even a stored path that neither bucket has now, switches to
    // gcs. The choice is stored as a path, so from here on the kind of build no longer matters.
    Settings().SetText(
        bucketKey, old == buckets.gcsBucketPath ? buckets.ossBucketPath : buckets.gcsBucketPath);
    Logger::Log("[Addressable] Toggled bucket path from " + old + " to " + addressableDefaultBucketPath());
}

// Clears the whole store behind Settings(), including what other code keeps there, such as the
// facts of CrashDetector.
void DeleteAll() { Settings().DeleteAll(); }

// ---- Jump games ------------------------------------------------------------------------------------

namespace BunnyHop {

constexpr std::string_view recordsKey = "bunnyHopRecords";
constexpr Integer dialogVersion {"Tarn.BunnyHop.lastVisitedUpdateDialogVersion"};
constexpr Integer sceneVersion {"Tarn.BunnyHop.lastVisitedGameSceneVersion"};

// The values fill the record by position, so their order must follow its fields. The stored
// "completed" is not read, because the record works it out itself.
static JumpLevelRecord ReadRecord(const Json& record) {
    return {ReadMember<float>(record, "score"), ReadMember<float>(record, "fruit"),
        ReadMember<float>(record, "stars"), ReadMember<float>(record, "duration"),
        ::BunnyHop::BunnyHopEndCause(ReadMember<int>(record, "endCause"))};
}

static Json WriteRecord(const JumpLevelRecord& record) {
    return {{"score", record.score}, {"fruit", record.fruit}, {"stars", record.stars},
        {"duration", record.duration}, {"endCause", int(record.endCause)}, {"completed", record.completed()}};
}

std::optional<Records> bunnyHopRecords() {
    return ReadStored(recordsKey, [](const Json& stored) {
        Records records;
        for (const auto& [levelPath, record] : stored.items())
            records[levelPath] = ReadRecord(record);
        return records;
    });
}

void SetBunnyHopRecordForLevel(const JumpLevelRecord& record, const std::string& levelPath) {
    // The new record replaces the level's old one without comparing them, so that decision is the
    // caller's. Missing or damaged records start from an empty map.
    Records records = bunnyHopRecords().value_or(Records());
    records[levelPath] = record;
    Json json = Json::object();
    for (const auto& [path, best] : records)
        json[path] = WriteRecord(best);
    StoreJson(recordsKey, json);
}

bool hasExistingRecords() { return !bunnyHopRecords().value_or(Records()).empty(); }

int lastVisitedUpdateDialogVersion() { return dialogVersion.value(); }
int lastVisitedGameSceneVersion() { return sceneVersion.value(); }
void VisitUpdateDialog() { dialogVersion.Set(latestVersion); }
void VisitGameScene() { sceneVersion.Set(latestVersion); }

// With latestVersion 1, existing records and both versions at 0 give true. Either
// VisitUpdateDialog or SetPlayedGameVersion with 1 then turns the dialog off.
bool shouldShowNewLevelDialog() {
    return hasExistingRecords() && GetLastPlayedGameVersion(GameId::ZedudeJump) < latestVersion
        && lastVisitedUpdateDialogVersion() < latestVersion;
}

// Unlike the dialog, the ribbon needs no records, so a new player sees it too until VisitGameScene
// stores the latest version.
bool shouldShowNewLevelRibbon() { return lastVisitedGameSceneVersion() < latestVersion; }

} // namespace BunnyHop

namespace JumpRope {

constexpr Integer jumpCount {"Tarn.JumpRope.AllTimeStats.JumpCount"};
constexpr std::string_view totalTimeKey = "Tarn.JumpRope.AllTimeStats.TotalTime";

AllTimeStats allTimeStats() { return {jumpCount.value(), Settings().Float(totalTimeKey)}; }

void SetAllTimeStats(const AllTimeStats& stats) {
    jumpCount.Set(stats.jumpCount);
    Settings().SetFloat(totalTimeKey, stats.totalTime);
}

std::string Keys::GetCharacterIdKey(FarmState state) {
    return "Tarn.JumpRope." + std::string(GetPrefName(state)) + ".CharacterId";
}

// The state's name comes last here, unlike in the character key, so the x of Gallery is under
// "Tarn.JumpRope.FarmWorld.Offset.Gallery.x".
std::string Keys::GetOffsetKeyPrefix(FarmState state) {
    return "Tarn.JumpRope.FarmWorld.Offset." + std::string(GetPrefName(state));
}

std::string GetCharacterId(FarmState state) { return Settings().Text(Keys::GetCharacterIdKey(state), "cat"); }

void SetCharacterId(FarmState state, const std::string& characterId) {
    Settings().SetText(Keys::GetCharacterIdKey(state), characterId);
}

glm::vec2 GetOffset(FarmState state, glm::vec2 defaultOffset) {
    const std::string prefix = Keys::GetOffsetKeyPrefix(state);
    // Each axis falls back to its own default if its key is missing.
    return {
        Settings().Float(prefix + ".x", defaultOffset.x), Settings().Float(prefix + ".y", defaultOffset.y)};
}

void SetOffset(FarmState state, glm::vec2 offset) {
    const std::string prefix = Keys::GetOffsetKeyPrefix(state);
    Settings().SetFloat(prefix + ".x", offset.x);
    Settings().SetFloat(prefix + ".y", offset.y);
}

} // namespace JumpRope

} // namespace PlayerPrefsStore
