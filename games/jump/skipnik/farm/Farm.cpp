/*
 * Runs the meadow where animals are shown or picked. After OnStart has sorted them, one index
 * stands for the same animal in the list, the configuration and the players' picks. Changes of the
 * jump count lock and unlock animals and refresh the totals, while taps and arrow keys both lead
 * to CharacterTapped. The action button either moves on to the second player or raises onStartGame
 * with the picks. The place on the meadow and the pick are stored by state, so the state has to be
 * right before either is saved.
 */
#include "games/jump/skipnik/farm/Farm.h"

#include "engine/async/Task.h"
#include "engine/async/Waits.h"
#include "engine/core/Random.h"
#include "engine/input/Keys.h"
#include "engine/render/ScreenEffects.h"
#include "engine/scene/Ref.h"
#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "games/jump/skipnik/animals/AnimalAnimator.h"
#include "games/jump/skipnik/animals/JumpRopeCharacter.h"
#include "games/jump/skipnik/farm/FarmWorld.h"
#include "games/jump/skipnik/farm/LockedDialog.h"
#include "games/jump/skipnik/farm/SelectionRing.h"
#include "games/jump/skipnik/stats/StatLine.h"
#include "games/jump/skipnik/stats/StatsManager.h"
#include "progression/mods/Mod.h"
#include "progression/mods/ModCatalog.h"
#include "progression/mods/ModId.h"
#include "progression/mods/ModManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <memory>

namespace JumpRope {

namespace Stored = PlayerPrefsStore::JumpRope;
using RingPosition = SelectionRing::Position;

constexpr float saveOffsetInterval = 10; // seconds
constexpr float dialogClearance = 0.25f; // above an animal

// The number of the state is the position in the table, and IsPicking rests on the result. A new
// state needs an entry here and in the titles of RefreshUI. A negative number turns into a huge
// one and throws as well.
int GetDefaultSelectionIndex(FarmState state) {
    static constexpr std::array indices {-1, -1, 0, 0, 0};
    if (std::size_t(state) >= indices.size())
        throw std::out_of_range("state");
    return indices[std::size_t(state)];
}

void Farm::OnStart() {
    farmCharacters_ = world->object().FindAllInChildren<JumpRopeCharacter>();
    // From here on an index is used for an animal and its configuration entry alike, so the
    // handlers are subscribed only after this.
    std::ranges::sort(farmCharacters_, {},
        [this](const Ref<JumpRopeCharacter>& animal) { return gameConfig->GetIndexFromId(animal->id); });
    // Animals that jumps cannot unlock are hidden while mods are off. StoredPick and StepToAnimal
    // check for this.
    for (int i = 0; i < std::ssize(farmCharacters_); ++i)
        Animal(i).object().SetActive((*gameConfig)[i].unlockableByJumpCount || Utils::isModEnabled());

    statsManager->jumpCount.Subscribe(*this, [this](int count) { UpdateJumpCount(count); });
    statsManager->totalTime.Subscribe(*this, [this](float seconds) { UpdateTotalTime(seconds); });
    world->characterTapped.Subscribe(
        *this, [this](const Ref<JumpRopeCharacter>& animal) { CharacterTapped(*animal); });

    // The origin is the default unless last time's picks are in use; then it is the place that
    // centers the stored animal.
    glm::vec2 defaultOffset(0);
    if (useDefaultSelection) {
        if (IsPicking())
            SelectCharacter(PickingPlayer(), StoredPick(state));
        defaultOffset = OffsetOf(StoredPick(state));
    }
    world->SetWorldOffset(Stored::GetOffset(state, defaultOffset));
    RefreshUI();
    CallEvery(saveOffsetInterval, [this] { SaveOffset(); });
    // The loop of dialogs runs on by itself, so OnStart does not wait for it.
    if (state == State::Gallery)
        Forget(ShowLockedDialogs());
}

void Farm::OnDisabled() {
    // The list is empty until OnStart has run. Saving before that would replace the stored place
    // with one that nobody chose.
    if (world && !farmCharacters_.empty())
        SaveOffset();
}

void Farm::PlayTransition() {
    for (const Ref<JumpRopeCharacter>& animal : farmCharacters_)
        if (!animal->isLocked())
            animal->animalAnimator->Click();
}

void Farm::SaveOffset() const { Stored::SetOffset(state, world->worldOffset()); }

glm::vec2 Farm::OffsetOf(int characterIndex) const {
    return world->OffsetThatCenters(Animal(characterIndex).transform().position());
}

// ---- Which animals there are -------------------------------------------------------------------------

std::vector<std::string> Farm::IdsUnlockedByMods() const {
    // With mods off, or without a manager, the catalogue stays null and the list comes out empty.
    const Ref<ModManager>& manager = ModManager::Instance();
    const std::shared_ptr<ModCatalog> catalog =
        Utils::isModEnabled() && manager ? manager->GetModCatalog(GameId::Skipnik) : nullptr;
    std::vector<std::string> ids;
    for (const std::shared_ptr<Mod>& mod : catalog ? catalog->mods : std::vector<std::shared_ptr<Mod>>()) {
        if (!mod->isLocked() && mod->id() == ModId::SkipnikAlpaca)
            ids.push_back("alpaca");
        if (!mod->isLocked() && mod->id() == ModId::SkipnikBull)
            ids.push_back("bull");
    }
    return ids;
}

bool Farm::IsCharacterUnlocked(const std::string& id) const {
    const Ref<JumpRopeCharacter> animal = GetJumpRopeCharacterById(id);
    return animal && !animal->isLocked();
}

Ref<JumpRopeCharacter> Farm::GetJumpRopeCharacterById(const std::string& id) const {
    const auto found = std::ranges::find(
        farmCharacters_, id, [](const Ref<JumpRopeCharacter>& animal) { return animal->id; });
    return found == farmCharacters_.end() ? Ref<JumpRopeCharacter>() : *found;
}

// Jumps unlock animals from the front of the configuration's order, and mods unlock by id. With 3
// by jumps, indices 0 to 2 are open, and a later one only if its id is among the mods'.
void Farm::UpdateJumpCount(int jumpCount) {
    const int byJumps = gameConfig->GetNumUnlockedCharacters(jumpCount);
    const std::vector<std::string> byMods = IdsUnlockedByMods();
    for (int i = 0; i < std::ssize(farmCharacters_); ++i)
        Animal(i).SetLockedState(i >= byJumps && std::ranges::count(byMods, Animal(i).id) == 0);

    // Both numbers leave out the animals of mods while mods are off. With 4 of 12 the label gets
    // 100 * 4 / 12 = 33; the division rounds down, so 100 appears only when none is missing.
    const int collected = byJumps + int(byMods.size());
    const int total = int(Utils::isModEnabled() ? gameConfig->characters.size()
                                                : gameConfig->charactersUnlockableByJumpCount().size());
    progressBarLabel->Follow(
        Localized("skipnik_collected").With("percentage", std::to_string(100 * collected / total)));
    progressBarForeground->fillAmount = float(collected) / float(total);
    totalJumpLabel->SetText(WholeNumberText(jumpCount));
    unlockedLabel->SetText(fmt::format("{}/{}", collected, total));

    // An open dialog counts towards an animal that may no longer be the next one, so a change in
    // the number takes it away.
    if (collected != collectedCount_ && activeLockedDialog_)
        activeLockedDialog_->object().Destroy();
    collectedCount_ = collected;
}

void Farm::UpdateTotalTime(float seconds) {
    // Fractions are cut off: 3725.9 seconds become 3725 and read 1:02:05.
    const int whole = int(seconds);
    totalTimeLabel->SetText(fmt::format("{}:{:02}:{:02}", whole / 3600, whole / 60 % 60, whole % 60));
}

// Alternates between a pause and a dialog over the next animal to unlock. The jump count is read
// afresh in each round, and the loop ends for good once no threshold is left.
Task<void> Farm::ShowLockedDialogs() {
    for (;;) {
        co_await Delay(hideInterval);
        const int count = statsManager->jumpCount.value();
        const std::pair<int, int> thresholds = gameConfig->GetNextUnlockPair(count);
        if (thresholds.second == -1)
            co_return;

        // The first n animals are unlocked, so the number n is also the index of the next one.
        const JumpRopeCharacter& next = Animal(gameConfig->GetNumUnlockedCharacters(count));
        activeLockedDialog_ = world->object().Add("LockedDialog").Add<LockedDialog>();
        activeLockedDialog_->transform().SetLocalPosition(next.transform().localPosition());
        activeLockedDialog_->groupsDigits = true; // like the total below
        activeLockedDialog_->Initialize(
            *statsManager, thresholds.first, thresholds.second, next.shownHeight() + dialogClearance);
        co_await Delay(showInterval);
        // UpdateJumpCount may have destroyed the dialog during the wait.
        if (activeLockedDialog_)
            co_await Outcome(activeLockedDialog_->Disappear());
    }
}

// ---- Picking -----------------------------------------------------------------------------------------

int Farm::StoredPick(State pickState) const {
    const int index = gameConfig->GetIndexFromId(Stored::GetCharacterId(pickState));
    return Animal(index).object().IsActive() ? index : 0; // a mod's animal is gone while mods are off
}

SelectionRing& Farm::AddRing(const JumpRopeCharacter& animal) {
    return selectionRingTemplate.InstantiateAt(animal.transform().position(), world->object());
}

// Picking the same animal again changes nothing. Otherwise the pick is stored under the current
// state, which must therefore already be the one in which this player picks.
void Farm::SelectCharacter(int playerIndex, int characterIndex) {
    const auto player = std::size_t(playerIndex);
    if (selectedCharacterIndices_.at(player) == characterIndex)
        return;
    selectedCharacterIndices_[player] = characterIndex;
    Stored::SetCharacterId(state, (*gameConfig)[characterIndex].id);
    actionButton->isInteractable = true;

    if (selectionRings_[player])
        selectionRings_[player]->object().Destroy();
    selectionRings_[player] = AddRing(Animal(characterIndex));
    selectionRings_[player]->SetPlayer(SelectionRing::Player(playerIndex));

    // Both rings are placed anew, because one player's pick can also move the other's ring. If
    // both have animal 4, the rings go left and right; a player without a pick has -1, which
    // matches no animal.
    const bool isShared = selectedCharacterIndices_[0] == selectedCharacterIndices_[1];
    if (selectionRings_[0])
        selectionRings_[0]->SetPosition(isShared ? RingPosition::Left : RingPosition::Middle);
    if (selectionRings_[1])
        selectionRings_[1]->SetPosition(isShared ? RingPosition::Right : RingPosition::Middle);
}

void Farm::CharacterTapped(JumpRopeCharacter& animal) {
    constexpr float shakeSeconds = 0.3f;
    // The animal reacts in every state, even when it is locked or the tap has no further effect,
    // as in the gallery.
    animal.OnClick();
    if (state == State::Debug) {
        ToggleDebugRing(animal);
    } else if (IsPicking() && IsCharacterUnlocked(animal.id)) {
        SelectCharacter(PickingPlayer(), gameConfig->GetIndexFromId(animal.id));
    } else if (IsPicking()) {
        ScreenEffects::Current().Shake(shakeSeconds);
        invalidPromptFeedbacks->Play();
    }
}

void Farm::ToggleDebugRing(const JumpRopeCharacter& animal) {
    // A first tap creates an empty entry here. A destroyed ring also counts as none, so the next
    // tap adds one again.
    Ref<SelectionRing>& ring = debugRings_[animal.id];
    if (ring) {
        ring->object().Destroy();
        return;
    }
    ring = AddRing(animal);
    ring->SetPlayer(SelectionRing::Player(Rng().Below(2)));
    ring->SetPosition(RingPosition(Rng().Below(3)));
}

void Farm::OnFrame() {
    // Right wins if both keys go down in the same frame.
    if (WentDown(Key::Left) || WentDown(Key::Right))
        StepToAnimal(WentDown(Key::Right) ? 1 : -1);
}

// Goes round in a circle: with 5 animals, a step left from 0 gives (0 - 1 + 5) % 5 = 4. Hidden
// animals are skipped, and locked ones too while picking, whereas the gallery visits them. At
// least one animal must qualify, as the search goes on until it finds one.
void Farm::StepToAnimal(int direction) {
    const int count = int(farmCharacters_.size());
    // A player who has not picked yet has -1 and starts from 0.
    int index = IsPicking() ? std::max(0, selectedCharacterIndex(PickingPlayer())) : visitedIndex_;
    do
        index = (index + direction + count) % count;
    while (!Animal(index).object().IsActive() || (IsPicking() && Animal(index).isLocked()));

    visitedIndex_ = index;
    CharacterTapped(Animal(index));
    world->GlideTo(OffsetOf(index));
}

// ---- States ------------------------------------------------------------------------------------------

void Farm::RefreshUI() {
    static constexpr std::array titles {
        "", "skipnik_my_farm", "skipnik_pick", "skipnik_pick_first", "skipnik_pick_second"};
    // In this state the title, button and panels below are left as they are.
    if (state == State::Debug)
        return;
    titleLabel->Follow(Localized(titles.at(std::size_t(state))));
    actionButton->object().SetActive(IsPicking());
    actionButton->label->Follow(
        Localized(state == State::PickAnimal2PFirstPlayer ? "skipnik_next" : "skipnik_start"));
    // Without a default selection a player starts at -1, so the button waits for the first pick.
    // SelectCharacter enables it then.
    actionButton->isInteractable = selectedCharacterIndex(PickingPlayer()) != -1;
    if (stepBackHint)
        stepBackHint->SetActive(IsPicking() && state != State::PickAnimal2PFirstPlayer);
    invalidPrompt->SetActive(IsPicking());
    progressBarPanel->SetActive(!IsPicking());
    statsPanel->SetActive(!IsPicking());
}

void Farm::SetState(State newState, glm::vec2 defaultOffset) {
    if (newState == state)
        return;
    // The old place has to be saved before the state changes, or it would be stored as the new
    // state's. RefreshUI reads the new state and so comes last.
    SaveOffset();
    state = newState;
    const glm::vec2 offset = Stored::GetOffset(state, defaultOffset);
    if (glidesToPlaces)
        world->GlideTo(offset);
    else
        world->SetWorldOffset(offset);
    RefreshUI();
}

void Farm::BackButtonClicked() {
    // Going back keeps both picks and returns to the first player's animal, which must have been
    // picked.
    if (state == State::PickAnimal2PSecondPlayer)
        SetState(State::PickAnimal2PFirstPlayer, OffsetOf(selectedCharacterIndex(0)));
    else if (IsPicking() || state == State::Gallery)
        onQuit.Raise();
}

void Farm::StartButtonClicked() {
    constexpr State second = State::PickAnimal2PSecondPlayer;
    if (!IsPicking())
        return;
    if (state == State::PickAnimal1P) {
        // The second number is -1, as there is no other player.
        onStartGame.Raise(selectedCharacterIndex(0), -1);
    } else if (state == second) {
        onStartGame.Raise(selectedCharacterIndex(0), selectedCharacterIndex(1));
    } else if (state == State::PickAnimal2PFirstPlayer && !useDefaultSelection) {
        // No animal is picked in advance here, so the meadow's default place is its origin.
        SetState(second, {0, 0});
    } else if (state == State::PickAnimal2PFirstPlayer) {
        // A pick that the second player made before going back comes first, then the stored one
        // from last time.
        const int index = selectedCharacterIndex(1) != -1 ? selectedCharacterIndex(1) : StoredPick(second);
        SetState(second, OffsetOf(index));
        // This follows SetState so that the pick is stored as the second player's. If it is
        // unchanged the call returns early, but RefreshUI has enabled the button by then.
        SelectCharacter(1, index);
    }
}

} // namespace JumpRope
