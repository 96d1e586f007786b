#pragma once

#include "engine/scene/Template.h"
#include "engine/storage/Json.h"
#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/SetupInstructionType.h"

#include <memory>
#include <string>
#include <vector>

class ActivityBase;
class Button;
class GameTileAddressableUIContainer;
class Label;
class UIRectangle;
class View;
struct PackageDownload;

// A tile of the home screen: one or more games that share a landing view and a scene. The scene of the games
// reads it, too. GameTileTemplate.h shows how one is made.
class GameTile : public Component {
public:
    enum class State { Active = 1, ComingSoon, InProgress };
    enum class Level { Beginner = 1, Intermediate, Advanced };
    enum class MetadataTag { WideSpace = 1, SmallSpace, MiniGame };
    enum class AddressableType { Local, Remote, NonAddressable }; // how the scene gets here

    std::vector<std::shared_ptr<ActivityBase>> games;
    bool hasTwoPlayerGame = false;
    State state = State::Active;
    Level level = Level::Beginner;
    std::vector<MetadataTag> metadataTags;

    // As long as it is coming soon
    LocalizedString localizedTeaserLabelText;
    LocalizedString localizedTeaserTitle;
    LocalizedString localizedTeaserMessage;

    // On its landing view
    Template<View> detailsViewTemplate; // of a GameTileDetailsView. The usual one, if the tile says no other
    LocalizedString localizedFooter;
    bool hideHighScore = false;
    bool hideHighlightButton = false;
    bool flexibleNumberOfPlayers = false; // chosen there
    int maxNumberOfPlayers = 1;
    int minNumberOfPlayers = 1;
    int preferredNumberOfPlayers = 0; // 0: as many as possible

    SetupInstructionType setupInstructionType = SetupInstructionType::NotApplicable;
    std::string gameSceneName; // also the key of its package
    AddressableType addressableType = AddressableType::NonAddressable;
    std::shared_ptr<ActivityBase> localPrimaryGame; // if it is not the first one

    // What is seen of it. A tile that only tells of its games has none of these.
    Ref<Button> button;
    Ref<UIRectangle> art;
    Ref<SceneObject> twoPlayerIcon;
    Ref<SceneObject> comingSoonIcon;
    Ref<Label> comingSoonText;
    Ref<GameTileAddressableUIContainer> addressableUIContainer;
    Ref<UIRectangle> metaDataContainer; // a strip at the foot
    Ref<UIRectangle> content;           // all that stands above the strip
    Ref<Label> levelText;
    Ref<Label> metadataText;
    Ref<Button> downloadButton;
    Ref<Button> deleteButton;

    const std::shared_ptr<ActivityBase>& primaryGame() const; // throws if there is none
    bool isAddressable() const { return addressableType != AddressableType::NonAddressable; }

    Json analyticsProperties() const;

    void ShowMetadata(bool isShown);
    void UpdateLevelText();
    void UpdateMetadataText();
    void UpdateDownloadButtonText();

    // By what is still missing of a remote game. While it is being downloaded, there is nothing to press.
    void UpdateMetadataSectionButtons(const PackageDownload* download = nullptr);
    void UpdateWithDownloadHandle(const PackageDownload& download);

protected:
    void OnStart() override;

private:
    Task<void> ShowEarlierDownload();
};
