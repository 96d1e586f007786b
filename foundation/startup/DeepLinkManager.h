#pragma once

#include "engine/async/ReactiveProperty.h"
#include "foundation/common/Singleton.h"

#include <map>
#include <optional>
#include <string>

struct DeepLink;

// Hears of the links that open the application, and reports them. Keys that begin with "zu_" are our own.
class DeepLinkManager : public Singleton<DeepLinkManager> {
public:
    using Metadata = std::map<std::string, std::string>;

    // Of the last link, until somebody has followed it and sets it to nothing. "zu_game_scene" names a game
    // to open.
    ReactiveProperty<std::optional<Metadata>> branchMetadata;

protected:
    void OnStart() override;

private:
    void HandleLink(const DeepLink& link);
};
