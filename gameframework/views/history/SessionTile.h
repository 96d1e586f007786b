#pragma once

#include "engine/render/Image.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"
#include "gameframework/views/history/SessionHistoryViewModel.h"

#include <filesystem>
#include <functional>

class Button;
class Label;
class UIImage;

// One session of the history: its picture, score and date.
class SessionTile : public Component {
public:
    enum class TileType { highScore, allSessions };

    // Set by the template. Those without a score have no text for it.
    Ref<Label> titleText;
    Ref<UIImage> thumbnail;
    Ref<Label> dateText;
    Ref<Button> button;
    Ref<Label> scoreText;
    Ref<Label> leftScoreText;
    Ref<Label> rightScoreText;

    // Set by the history
    TileType type = TileType::highScore;
    SessionHistoryViewModel::SessionRef session;
    bool showTitle = false;
    bool isTimeBasedScore = false;
    std::function<void()> onTapTile;
    std::function<void()> onTapDateText;

    Task<void> UpdateView();
    void OnTapTile();
    void OnTapDateText();

private:
    void ShowTexts();
    Task<Image> LoadPicture(std::filesystem::path file);
};
