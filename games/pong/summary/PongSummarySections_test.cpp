#include "games/pong/summary/PongSummarySections.h"

#include "foundation/ui/widgets/OnOffState.h"
#include "gameframework/testing/TestSummary.h"
#include "games/pong/VidirIrorGameStateBridge.h"

struct PongSummary : TestSummary {
    PongSummary() : TestSummary(VidirIror::AddPongSummarySections) {}
};

TEST_F(PongSummary, ShowsWhoCanBeHeardAfterPong) {
    using namespace VidirIror;
    VidirIrorGameStateBridge& pong = manager.object().Add<VidirIrorGameStateBridge>();
    const GameSummaryViewSection& section = *view.vidirIror2PlayerSummaryViewSection;
    session->overrideRightPlayerName = "Ada";
    Show(GameSummaryType::VidirIror2PlayerSummary);
    EXPECT_EQ(section.textContainerList[1]->headerText->text(), "Ada");

    const auto microphones = [&] { // the local player is the right one
        std::string shown;
        for (const auto& container : section.textContainerList)
            shown += !container->microphoneIcon->object().IsActive() ? '-'
                : container->microphoneIcon->isOn()                  ? '1'
                                                                     : '0';
        return shown;
    };
    EXPECT_EQ(microphones(), "--");
    pong.setupConfig.Set({.mode = VidirIrorGameMode::PlayWithFriendsJoin});
    EXPECT_EQ(microphones(), "-0");
    pong.playersConfig.Set({.localPlayerConfig = {.isAudioChatEnabled = true},
        .remotePlayerConfig = VidirIrorPlayerConfig {.isAudioChatEnabled = true}});
    EXPECT_EQ(microphones(), "-1");
    pong.numberOfActiveRemoteUsers.Set(1);
    EXPECT_EQ(microphones(), "11");
}

TEST_F(PongSummary, OffersNoVideo) {
    Show(GameSummaryType::VidirIror1PlayerSummary);
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, close");
    Show(GameSummaryType::VidirIror2PlayerSummary);
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, microphone, close");
}
