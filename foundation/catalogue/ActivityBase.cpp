/*
 * Works out what an activity shows and reports from its own data, and asks for pictures when score
 * or health changes. Setup looks for the sources in the current world and subscribes to them; a
 * change that fits the timing publishes doThumbnailCapture two frames later. The text getters
 * prefer localized entries and fall back to plain ones.
 */
#include "foundation/catalogue/ActivityBase.h"

#include "engine/core/World.h"
#include "foundation/session/PointSources.h"
#include "foundation/settings/PlayerPrefsStore.h"

// Takes the broker by value, so the coroutine keeps its own copy across both waits.
static Task<void> CaptureTwoFramesLater(AsyncMessageBroker<> capture, CancellationToken) {
    co_await NextFrame();
    co_await NextFrame();
    capture.Publish();
}

void ActivityBase::SetupThumbnailCaptureTiming() {
    const auto captureOn = [&](const Component& source, AsyncMessageBroker<int>& changes, unsigned gain,
                               unsigned loss) {
        // The throttle comes before the check of the timing, so a change that is not asked for
        // also starts the cooldown. Each source has a throttle of its own.
        changes.AsAsyncEnumerable()
            .Throttle(captureCooldown)
            .Subscribe(source,
                [=, owner = CancellationToken(source), timing = thumbnailCaptureTiming,
                    capture = doThumbnailCapture](int change) {
                    // The mask is the copy taken at setup. With PositiveScore (1), a change of 10
                    // gives 1 & 1 and asks for a picture, while -10 gives 1 & 2, which is 0. A
                    // change of zero never asks for one.
                    if (timing & (change > 0 ? gain : change < 0 ? loss : None))
                        Forget(CaptureTwoFramesLater(capture, owner));
                });
    };
    SceneObject& scenes = World::Current().scenes.root();
    // Looked up once: a source added after this call is not followed.
    if (const Ref<HealthSource> health = scenes.FindInChildren<HealthSource>())
        captureOn(*health, health->onHealthUpdated, GainHealth, LoseHealth);
    if (const Ref<ScoreSource> score = scenes.FindInChildren<ScoreSource>())
        captureOn(*score, score->onScoreUpdated, PositiveScore, NegativeScore);
}

std::vector<std::string> ActivityBase::GetVideoNotes() const {
    if (localizedVideoNotes.empty())
        return videoNotes;
    std::vector<std::string> notes;
    for (const LocalizedString& note : localizedVideoNotes)
        notes.push_back(note.Text());
    return notes;
}

std::string ActivityBase::GetShortRuleText() const {
    if (!localizedShortRule.IsEmpty())
        return localizedShortRule.Text();
    return shortRule.empty() ? "Please provide short rule for the game." : shortRule;
}

TextSource ActivityBase::title() const {
    if (localizedTitle.IsEmpty())
        return std::string(GameIdMethods::DisplayName(id));
    return localizedTitle;
}

Json ActivityBase::analyticsProperties() const {
    const std::string gameId(GameIdMethods::StringValue(id));
    Json properties {{"original_game_id", gameId}, {"game_id", gameId}, {"game_name", name}};
    const std::map<GameId, int> playerCounts = PlayerPrefsStore::flexiblePlayerSettings();
    // A stored count of zero or less is treated like a missing one. A count of 2 turns whackAMole
    // into whackAMole2P, while original_game_id stays as it was.
    if (const auto found = playerCounts.find(id); found != playerCounts.end() && found->second > 0) {
        properties["game_id"] = gameId + std::to_string(found->second) + "P";
        properties["num_of_players"] = found->second;
    }
    return properties;
}
