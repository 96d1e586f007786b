#include "games/pong/summary/PongSummarySections.h"

#include "foundation/session/Session.h"
#include "foundation/ui/widgets/OnOffState.h"
#include "gameframework/ingame/summary/GameSummaryTemplate.h"
#include "games/pong/VidirIrorGameStateBridge.h"
#include "games/pong/network/voice/VidirIrorAudioChatControl.h"
#include "games/pong/simulation/VidirIrorGameSpec.h"

namespace VidirIror {

namespace {

using TextContainer = GameSummaryViewTextContainer;

class OnePlayerSection : public GameSummaryViewSection {
    void ShowResult(GameSummaryView&, const Session& session) override {
        textContainerList.at(0)->SetOnePlayerScoreText(session.score, false);
    }
};

// Shows beside the scores who can be heard.
class TwoPlayerSection : public GameSummaryViewSection {
    void ShowResult(GameSummaryView& view, const Session& session) override {
        for (const Ref<TextContainer>& container : textContainerList)
            container->headerText->SetText(
                container->isLeft() ? session.overrideLeftPlayerName : session.overrideRightPlayerName);
        view.SetTwoPlayerTexts(session);
        const int pointsToWin = VidirIrorGameSpec().gamePlaySpec.numberOfGamePointsToEnd;
        const auto& [own, other] = session.leftIsLocal
            ? std::pair(session.leftPlayerScore, session.rightPlayerScore)
            : std::pair(session.rightPlayerScore, session.leftPlayerScore);
        view.Celebrate(own >= pointsToWin, "winner"); // the other one is elsewhere
        if (std::max(own, other) < pointsToWin) {     // somebody has left
            for (const Ref<TextContainer>& container : textContainerList)
                container->SetOnePlayerFooterText(false);
        }
        FollowPlayers(session.leftIsLocal);
    }

    void OnStart() override {
        object().Add<VidirIrorAudioChatControl>().button =
            object().FindInParents<GameSummaryView>()->audioChatRoundButton;
    }

    void FollowPlayers(bool leftIsLocal) {
        const Ref<VidirIrorGameStateBridge> pong = object().FindInParents<VidirIrorGameStateBridge>();
        if (!pong)
            return;
        const auto update = [this, pong, leftIsLocal](
                                const auto&) { VidirIrorPlayersConfigChanged(*pong, leftIsLocal); };
        following_ = Lifetime();
        pong->setupConfig.Subscribe(following_, update);
        pong->playersConfigManager->playersConfig().Subscribe(following_, update);
        pong->agoraManager->numberOfActiveRemoteUsers().Subscribe(following_, update);
    }

    void OnDestroyed() override { following_.End(); }

    void VidirIrorPlayersConfigChanged(const VidirIrorGameStateBridge& pong, bool leftIsLocal) {
        const bool isWithFriends = pong.setupConfig.value().isPlayWithFriends();
        const VidirIrorPlayersConfig& players = pong.playersConfigManager->playersConfig().value();
        const auto& remotePlayer = players.remotePlayerConfig;
        for (const Ref<TextContainer>& container : textContainerList) {
            if (container->isLeft() == leftIsLocal)
                ShowMicrophone(*container, isWithFriends, players.localPlayerConfig.isAudioChatEnabled);
            else
                ShowMicrophone(*container,
                    isWithFriends && pong.agoraManager->numberOfActiveRemoteUsers().value() > 0,
                    remotePlayer && remotePlayer->isAudioChatEnabled);
        }
    }

    static void ShowMicrophone(TextContainer& container, bool isShown, bool isOn) {
        container.microphoneIcon->object().SetActive(isShown);
        container.microphoneIcon->SetIsOn(isOn);
    }

    Lifetime following_;
};

// On the corner of a player's card.
void AddMicrophone(TextContainer& container) {
    SceneObject& object = AddPanel(container,
        {.color = Look::ink,
            .place = TopRight({-36, -36}, glm::vec2(Look::roundButtonSize)),
            .name = "Microphone"})
                              .object();
    object.SetActive(false); // until friends play
    container.microphoneIcon = object.Add<OnOffState>([&](OnOffState& icon) {
        icon.onObject = AddSign(object, {.sign = "microphone"}).object();
        icon.offObject = AddSign(object, {.sign = "microphone-off"}).object();
    });
}

} // namespace

void AddPongSummarySections(GameSummaryView& view) {
    using namespace GameSummaryTemplate;
    using Player = TextContainer::Player;

    auto& forOne = AddSection<OnePlayerSection>(view, "PongForOne", aboveTheCards);
    TextContainer& result = AddPlayer(forOne, Player::LeftPlayer, 0);
    result.headerText->object().SetActive(false);
    result.SetOnePlayerFooterText(false);
    view.vidirIror1PlayerSummaryViewSection = forOne;

    auto& forTwo = AddSection<TwoPlayerSection>(view, "PongForTwo", aboveTheCards);
    AddMicrophone(AddPlayer(forTwo, Player::LeftPlayer, -310));
    AddMicrophone(AddPlayer(forTwo, Player::RightPlayer, 310));
    for (const Ref<TextContainer>& container :
        forTwo.textContainerList) { // anybody may have chosen the names
        container->headerText->style.marks = TextMarks::Shown;
        container->headerText->isWrapped = false;
        container->headerText->shrinksToFit = true;
    }
    view.vidirIror2PlayerSummaryViewSection = forTwo;
}

} // namespace VidirIror
