#pragma once

#include "engine/render/Color.h"
#include "engine/render/Picture.h"
#include "engine/scene/Template.h"
#include "engine/storage/Json.h"
#include "engine/text/LocalizedString.h"
#include "foundation/catalogue/GameId.h"
#include "foundation/common/AsyncMessageBroker.h"

#include <string>
#include <vector>

class AudioClip;

enum class GameType { ClassicARGame, StandaloneGame };
enum class GameOrientation { Portrait, Landscape };
enum class SessionTileStyle { ScoreTop, ScoreTopWith2PIcon, ScoreBottom, TwoPlayerScoreBottom, NoScore };
enum class GameSummaryType {
    OnePlayerGameSummary = 0,
    TwoPlayerGameSummary = 1,
    FlappyJumpSummary = 3,
    VidirIror2PlayerSummary = 4,
    ZedudeJumpSummary = 5,
    VidirIror1PlayerSummary = 6,
};

// All that the application knows of a game before it is played: one of these for each game, made once and
// shared by everybody who shows, starts or reports the game.
class ActivityBase {
public:
    virtual ~ActivityBase() = default;

    GameId id = GameId::CrossTraining;
    std::string name; // in reports
    std::string sceneName;
    GameType type = GameType::StandaloneGame;
    bool isDisabled = false;
    bool requireOnline = false;
    bool allowSinglePlayerInDebug = false; // of a game for two
    GameOrientation orientation = GameOrientation::Landscape;

    // On its tile and landing view
    PictureRef thumbnail;           // the figure that stands for it, on a transparent ground
    Color floorColor = black;       // what it stands on
    PictureRef titleImage;          // may be missing:
    LocalizedString localizedTitle; // then this is shown, or its name in English
    std::string subtitle;
    std::string description;
    Color playButtonColor = black;
    PictureRef playButtonIcon;
    Color playButtonTextColor = white;
    float playButtonMinWidth = 0;
    LocalizedString playButtonLocalizedText;
    std::string playButtonText;
    bool showPrivacyTooltip = true;
    Template<SceneObject> pocketTemplate; // on the party's wheel

    // How it is explained
    std::vector<std::string> videos;
    std::vector<LocalizedString> localizedVideoNotes;
    std::vector<std::string> videoNotes; // if there are no localized ones
    LocalizedString localizedShortRule;
    std::string shortRule; // if there is no localized one
    std::shared_ptr<AudioClip> introAudio;
    bool shouldPlayIntroAudio = false;
    Template<SceneObject> setupAnimation;

    // What is left of it afterwards
    GameSummaryType gameSummaryType = GameSummaryType::OnePlayerGameSummary;
    SessionTileStyle sessionHistoryTileStyle = SessionTileStyle::ScoreTop;
    bool showBestRecord = true;
    bool isTimeBasedScore = false;
    bool startRecordingManually = false;

    // When a picture of the player is taken
    enum ThumbnailCaptureTiming : unsigned {
        None = 0,
        PositiveScore = 1,
        NegativeScore = 2,
        GainHealth = 4,
        LoseHealth = 8,
    };
    unsigned thumbnailCaptureTiming = PositiveScore; // several of them
    float captureCooldown = 5;                       // seconds
    AsyncMessageBroker<> doThumbnailCapture;

    // Follows the score and health of the game that begins now.
    void SetupThumbnailCaptureTiming();

    std::vector<std::string> GetVideoNotes() const;
    std::string GetShortRuleText() const;
    TextSource title() const;

    virtual Json analyticsProperties() const;
};
