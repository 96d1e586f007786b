/*
 * Fills one tile of the history with its session's texts and picture. The owner sets the fields
 * and callbacks first and then calls UpdateView, which shows the texts, asks for the thumbnail's
 * file and has LoadPicture read it on a worker.
 */
#include "gameframework/views/history/SessionTile.h"

#include "engine/text/NumberText.h"
#include "engine/ui/Elements.h"
#include "foundation/Logger.h"
#include "foundation/text/DateTimeFormatterUtils.h"
#include "foundation/text/TableNameMethods.h"
#include "gameframework/views/ScoreText.h"
#include "media/files/SessionFileManager.h"

void SessionTile::OnTapTile() {
    if (onTapTile)
        onTapTile();
}

void SessionTile::OnTapDateText() {
    if (onTapDateText)
        onTapDateText();
}

Task<void> SessionTile::UpdateView() {
    // Before the first wait, so that the texts do not depend on the thumbnail.
    ShowTexts();
    const auto file = co_await SessionFileManager::instance().GetSessionVideoThumbnail(
        session->localId, SceneRecorder::Quality::p720);
    // Without a file the tile keeps the sign beneath the thumbnail.
    if (!file)
        co_return;
    const Image picture = co_await LoadPicture(*file);
    if (!picture.IsEmpty())
        thumbnail->picture = std::make_shared<Texture>(picture, Mipmaps::Made);
}

void SessionTile::ShowTexts() {
    const GameHistoryViewKeys title =
        type == TileType::highScore ? GameHistoryViewKeys::HighScore : GameHistoryViewKeys::AllSessions;
    titleText->SetText(showTitle ? TableNameMethods::LocalizedString(title) : "");
    // Which score labels exist depends on the tile's style.
    if (scoreText)
        scoreText->SetText(ScoreText(session->score, isTimeBasedScore));
    if (leftScoreText)
        leftScoreText->SetText(ShortText(session->battleLeftScore));
    if (rightScoreText)
        rightScoreText->SetText(ShortText(session->battleRightScore));
    dateText->SetText(
        session->startAt ? DateTimeFormatterUtils::ToLocaleFormat(session->startAt->InLocalTime()) : "");
}

// Empty if the file is no picture.
Task<Image> SessionTile::LoadPicture(std::filesystem::path file) {
    // From here on it runs on a worker, so that reading a file does not hold up the frames. It
    // uses nothing but its own copy of the path.
    co_await OnWorker();
    try {
        co_return Image::Load(file);
    } catch (const std::exception&) {
        Logger::LogError("Failed to load thumbnail " + file.string());
    }
    co_return Image();
}
