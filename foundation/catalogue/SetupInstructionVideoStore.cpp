/*
 * Supplies the video and the texts that explain each set-up, and stores whether a video was
 * viewed. Loading starts from the initial value and replaces only the flag; saving writes a small
 * record under a key made from the type's name.
 */
#include "foundation/catalogue/SetupInstructionVideoStore.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/storage/SaveGames.h"
#include "foundation/text/TableNameMethods.h"

#include <stdexcept>

std::string_view SetupInstructionTypeExtensions::StringValue(SetupInstructionType type) {
    const std::string_view name = NameOf(type);
    // A number without a name must not pass as an empty text, or all such numbers would share one
    // store key.
    return name.empty() ? throw std::out_of_range("type") : name;
}

std::optional<std::filesystem::path> SetupInstructionTypeExtensions::VideoPath(SetupInstructionType type) {
    switch (type) {
    case SetupInstructionType::HalfBody:
        return AssetFile("videos/half-body-setup-animation.mp4");
    case SetupInstructionType::FullBody:
        return AssetFile("videos/full-body-setup-animation.mp4");
    // NotApplicable ends here, and so does an unknown number, which does not throw as it does in
    // StringValue.
    default:
        return {};
    }
}

std::vector<std::string> SetupInstructionTypeExtensions::Instructions(SetupInstructionType type) {
    using TableNameMethods::GetTableString;
    switch (type) {
    case SetupInstructionType::HalfBody:
        return {
            GetTableString("setup_instruction_half_body_1"), GetTableString("setup_instruction_half_body_2")};
    case SetupInstructionType::FullBody:
        return {
            GetTableString("setup_instruction_full_body_1"), GetTableString("setup_instruction_full_body_2")};
    default:
        return {};
    }
}

// ---- What was seen -----------------------------------------------------------------------------------

// One that cannot be read or written only means that the video is shown once more.
struct SeenRecord {
    // Written but not used when loading; the key alone decides which type a record belongs to.
    int type = 0;
    bool viewedBefore = false;
};

std::string SetupInstructionVideoStore::GetStoreKey(SetupInstructionType type) {
    // Changing this prefix or the name of a type makes records already stored unreachable, and
    // their videos count as not viewed.
    return "SetupInstructionViewStore:" + std::string(SetupInstructionTypeExtensions::StringValue(type));
}

SetupInstructionVideoStore SetupInstructionVideoStore::LoadFromLocal(SetupInstructionType type) {
    SetupInstructionVideoStore store = GetInitialValue(type);
    // Made outside the guarded part, so the exception for an unknown type reaches the caller.
    const std::string key = GetStoreKey(type);
    // A missing record counts as not viewed. If reading throws, the assignment does not happen and
    // the initial false remains.
    RunGuarded(
        [&] { store.viewedBefore = Saved().Find<SeenRecord>(key).value_or(SeenRecord()).viewedBefore; });
    return store;
}

void SetupInstructionVideoStore::SaveToLocal() const {
    const std::string key = GetStoreKey(type);
    RunGuarded([&] { Saved().Set(key, SeenRecord {int(type), viewedBefore}); });
}
