#include "games/pong/summary/PongSummarySections.h"

#include "foundation/ui/widgets/OnOffState.h"
#include "gameframework/testing/TestSummary.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/network/PhotonConnectionManager.h"
#include "games/pong/testing/FakeVoiceClient.h"

struct PongSummary : TestSummary {
    PongSummary() : TestSummary(VidirIror::AddPongSummarySections) {}
};

TEST_F(PongSummary, ShowsWhoCanBeHeardAfterPong) {
    using namespace VidirIror;
    VidirIrorGameStateBridge& pong = manager.object().Add<VidirIrorGameStateBridge>();
    FakeVoiceClient* voice = nullptr;
    pong.agoraManager = manager.object().Add<AgoraManager>();
    pong.agoraManager->makeClient = [&] { return std::unique_ptr<VoiceClient>(voice = new FakeVoiceClient); };
    pong.playersConfigManager = manager.object().Add<VidirIrorPlayersConfigManager>();
    pong.playersConfigManager->bridge = pong;
    pong.playersConfigManager->connectionManager = manager.object().Add<PhotonConnectionManager>();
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
    pong.setupConfig.Set({.mode = VidirIrorSetupConfig::Mode::PlayWithFriendsJoin});
    EXPECT_EQ(microphones(), "-0");
    view.audioChatRoundButton->Click();
    ASSERT_TRUE(world.StepUntil([&] { return microphones() == "-1"; }));
    Forget(pong.agoraManager->JoinChannel("ours"));
    voice->connectionChanged.Raise(true);
    voice->joinedChannel.Raise("ours", 1);
    voice->userJoined.Raise(2);
    EXPECT_EQ(microphones(), "01");
    EXPECT_EQ(voice->switches, "MTH");
}

TEST_F(PongSummary, CelebratesOnlyTheOneWhoIsHereAndHasPlayedToTheEnd) {
    session->rightPlayerScore = 2;
    for (const int points : {4, 5}) {
        session->leftPlayerScore = points;
        for (const bool leftIsLocal : {false, true}) {
            session->leftIsLocal = leftIsLocal;
            Show(GameSummaryType::VidirIror2PlayerSummary);
            EXPECT_EQ(view.confetti->IsActive(), leftIsLocal && points == 5);
            EXPECT_EQ(view.vidirIror2PlayerSummaryViewSection->textContainerList[0]->footerText->text(),
                points == 5 ? "Winner" : "Score");
        }
    }
}

TEST_F(PongSummary, OffersNoVideo) {
    Show(GameSummaryType::VidirIror1PlayerSummary);
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, close");
    Show(GameSummaryType::VidirIror2PlayerSummary);
    EXPECT_EQ(ButtonsReachedByKeys(), "Replay, microphone, close");
}
