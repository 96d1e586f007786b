#pragma once

class GameSummaryView;

namespace VidirIror {

// The results of one and of two players, for GameSummaryView::StandardTemplate. Pong has no video.
void AddPongSummarySections(GameSummaryView& view);

} // namespace VidirIror
