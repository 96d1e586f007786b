#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/widgets/Button.h"
#include "games/rhythm/beatmap/BeatmapInfo.h"
#include "games/rhythm/beatmap/MusicCollection.h"

#include <vector>

namespace Rhythm {

// The button of one collection for one game mode.
class DevCollectionItem : public Component {
public:
    Ref<Button> button; // set by the template, with a label and a surface
    GameModeType gameModeType = GameModeType::Slash;

    const MusicCollectionPtr& GetCollection() const { return collection_; }
    void SetMusicCollection(MusicCollectionPtr aCollection);
    void SetHighlighted(bool highlighted);

private:
    MusicCollectionPtr collection_;
};

// Chooses the songs that each game mode offers.
class DevMusicPanelController : public Component {
public:
    // Set by the scene
    std::vector<MusicCollectionPtr> catchCollections, slashCollections;
    Ref<SceneObject> catchCollectionContainer, slashCollectionContainer;
    Template<DevCollectionItem> collectionItemTemplate;

    void RefreshAll();

protected:
    void OnStart() override;

private:
    void InitializeCollection(
        const std::vector<MusicCollectionPtr>& collections, SceneObject& container, GameModeType type);
    void ItemOnButtonClicked(const MusicCollectionPtr& collection, GameModeType type);

    std::vector<Ref<DevCollectionItem>> items_;
};

} // namespace Rhythm
