#include "foundation/SetupInstructionVideoStore.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Names.h"
#include "engine/storage/Json.h"
#include "engine/storage/StoredSettings.h"
#include "foundation/text/TableNameMethods.h"

#include <stdexcept>

std::string_view SetupInstructionTypeExtensions::StringValue(SetupInstructionType type) {
    const std::string_view name = NameOf(type);
    return name.empty() ? throw std::out_of_range("type") : name;
}

std::optional<std::filesystem::path> SetupInstructionTypeExtensions::VideoPath(SetupInstructionType type) {
    switch (type) {
    case SetupInstructionType::HalfBody:
        return AssetFile("videos/half-body-setup-animation.mp4");
    case SetupInstructionType::FullBody:
        return AssetFile("videos/full-body-setup-animation.mp4");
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

std::string SetupInstructionVideoStore::GetStoreKey(SetupInstructionType type) {
    return "SetupInstructionViewStore:" + std::string(SetupInstructionTypeExtensions::StringValue(type));
}

SetupInstructionVideoStore SetupInstructionVideoStore::LoadFromLocal(SetupInstructionType type) {
    SetupInstructionVideoStore store {.type = type};
    const std::string text = Settings().Text(GetStoreKey(type));
    if (!text.empty())
        RunGuarded([&] { store.viewedBefore = ReadJson<bool>(ParseJson(text).at("viewedBefore")); });
    return store;
}

void SetupInstructionVideoStore::SaveToLocal() const {
    Settings().SetText(GetStoreKey(type), WriteJson({{"type", int(type)}, {"viewedBefore", viewedBefore}}));
}
