/*
 * Builds the screens that follow a game: game over, score, coins, chest, prizes and the cover
 * before the next scene. PostGameUIViewManager gets the background as a finished object and the
 * other screens as templates. Each fill function creates one screen's elements, stores them in its
 * view and sets up the timing of its animations, which are tied together by shared constants such
 * as fillSeconds and secondsBetweenCards. A Preloader beside the manager loads sounds and pictures
 * for the later screens in the meantime.
 */
#include "gameframework/rewards/PostGameTemplate.h"

#include "engine/audio/AudioSource.h"
#include "engine/motion/EffectSequence.h"
#include "foundation/ui/ViewTemplate.h"
#include "foundation/ui/scaling/PlaceByOrientation.h"
#include "foundation/ui/scaling/WholeScreenScaler.h"
#include "gameframework/ingame/summary/Confetti.h"
#include "gameframework/rewards/ChestTemplate.h"
#include "gameframework/rewards/RewardArt.h"
#include "progression/RewardManager.h"
#include "progression/postgame/BunnyHopSummaryView.h"
#include "progression/postgame/ClaimRewardResultView.h"
#include "progression/postgame/PlainViews.h"
#include "progression/postgame/RewardProgressView.h"
#include "progression/postgame/RewardTileView.h"
#include "progression/postgame/ScoreSummaryView.h"

#include <fmt/format.h>

using namespace RewardSystem;
using namespace RewardArt;

namespace {

constexpr int aboveTheGame = 200;
constexpr float lineWidth = 1000; // fits an upright screen, too
constexpr float headingSize = 132;

// Wraps a fill function into a template and adds the scaler before the function runs. The pointer
// is captured by value, so the template can be used long after this call.
template <class T> Template<T> ScreenTemplate(const char* name, void (*fill)(T&)) {
    return ViewTemplate<T>({.name = name}, [fill](T& view) {
        view.object().template Add<WholeScreenScaler>();
        fill(view);
    });
}

// The box is 1.4 times as high as the text: a size of 132 gives about 185.
Label& AddCenteredLine(
    ElementParent parent, const TextSource& text, float size, float y, const Color& color = white) {
    return AddLine(parent, text, size, color, Center({0, y}, {lineWidth, 1.4f * size}));
}

// ---- Before the coins --------------------------------------------------------------------------------

void FillBackground(BackgroundView& view) {
    // BuildManager creates a single background and not a template, so it has to survive being
    // closed to be shown again.
    view.destroyWhenClosed = false;
    // Off until it is needed. The music is set to play when enabled, so it belongs to the time the
    // background is visible.
    view.object().SetActive(false);
    AddRays(view);
    view.object().Add<AudioSource>([](AudioSource& music) {
        music.SetClip(Sound("summary"));
        music.SetLooping(true);
        music.playsWhenEnabled = true;
    });
}

void FillGameOver(GameOverView& view) {
    PopIn(AddCenteredLine(view, Localized("reward_game_over"), Look::titleText, 0), 0, "pop-1");
}

void FillScore(ScoreSummaryView& view) {
    view.scoreTextLabel = AddCenteredLine(view, Localized("summary_score"), Look::clockText, 220);
    view.scoreValueLabel = AddCenteredLine(view, "0", Look::heroText, -30, Look::sun);
    view.countUpSeconds = Look::countUpSeconds;
}

// ---- The coins ---------------------------------------------------------------------------------------

constexpr glm::vec2 barSize(1300, 128);
constexpr float barInside = 18;
constexpr float fillSeconds = 1.2f;

// Turns a number of coins into an x measured from the middle of the stage. The usable width is
// 1300 - 4 * 18 = 1228, the same as the inside of the slider in FillProgress. With a maximum of
// 10, 0 coins give -614, 5 give 0 and 10 give 614. The maximum must not be 0.
float XOnBar(const RewardProgressView& view, int coins) {
    return (float(coins) / float(view.maxActivityPoints) - 0.5f) * (barSize.x - 4 * barInside);
}

void ThrowGainedCoins(const RewardProgressView& view, const UIRectangle& stage) {
    constexpr float flightSeconds = 0.45f;
    // With no gain the loop does not run, so the division by count below is never reached with 0.
    const int count = view.newActivityPoints() - view.currentActivityPoints;
    for (int i = 0; i < count; ++i) {
        ThrowCoin(stage,
            {.from = {XOnBar(view, view.currentActivityPoints) - 420, 150},
                .to = {XOnBar(view, view.currentActivityPoints + i + 1), 0},
                .arcHeight = 120,
                .delay = (fillSeconds - flightSeconds) * float(i) / float(count),
                .seconds = flightSeconds,
                .ringsOnArrival = true});
    }
}

// Moves just the y of the chest (index 1). The 70 is a change and not a target, so the jump works
// wherever the chest has been placed.
void JumpForJoy(UIImage& chest) {
    constexpr int upsAndDowns = 14; // until the next screen comes
    Animate(PartOf(LocalPositionOf(chest.object()), 1), 70,
        {.seconds = 0.22f, .loops = upsAndDowns, .loop = Loop::BackAndForth, .to = TweenTo::Change});
    PlaySound(Sound("level-up"));
}

// Fills the bar and throws the coins that seem to fill it. Both rely on fillSeconds, so changing
// the duration keeps them together.
EffectSequence& AddFilling(RewardProgressView& view, UIRectangle& stage, UIImage& chest) {
    EffectSequence& effects = view.object().Add<EffectSequence>();
    auto& filling = effects.Add<PropertyStep<float>>();
    filling.label = "Slider";
    filling.property = PropertyOf(*view.slider, &Slider::value, &Slider::Set);
    filling.seconds = fillSeconds;
    filling.easing = Easing::InOutSine;
    effects.Add<CallStep>().call = [&view, &stage](const EffectOccasion&) { ThrowGainedCoins(view, stage); };
    // The chest jumps after the filling, and only if the new total equals the maximum exactly.
    effects.completed.Subscribe(view, [&view, &chest] {
        if (view.newActivityPoints() == view.maxActivityPoints)
            JumpForJoy(chest);
    });
    return effects;
}

// Without any coins, it says how to earn them.
const char* TitleKey(const RewardProgressView& view) {
    // The order matters: a gain is praised first, even after a finished run. Without a gain, a
    // finished run comes before the advice, so the game's id counts only if neither applies.
    if (view.activityPointsToGain > 0)
        return "reward_well_moved";
    if (view.hasFinishedRun)
        return "reward_quick_finish";
    const bool isAboutMoles = view.gameId == GameId::WhackAMole || view.gameId == GameId::WhackAMole2P;
    return isAboutMoles ? "reward_hit_more_moles" : "reward_move_more";
}

// What was there is sun; the gain grows in lime from under it.
void FillProgress(RewardProgressView& view) {
    UIRectangle& stage = AddGroup(view, {.place = Center({}, {1920, 1000}), .name = "Stage"});
    // The positions below assume a stage of 1920 by 1000; shrinking the stage as a whole keeps
    // bar, coins and chest aligned on narrower screens.
    ShrinkToFit(stage);
    Label& title = AddLine(stage, "", headingSize, white, Center({0, 340}, {1700, 190}));
    ShapeImage& track = AddPanel(stage, {.color = Look::ink, .place = Center({}, barSize), .name = "Track"});
    // Twice the inset at the left and right. XOnBar subtracts the same 4 * barInside, so change
    // both together.
    const Place within = Stretched(2 * barInside, barInside, 2 * barInside, barInside);
    view.slider = AddBar(track, Look::lime, transparent, within);
    Slider& before = AddBar(track, Look::sun, transparent, within);
    AddFigure(stage, Picture("icons/coin"), Center({-barSize.x / 2 - 50, 0}, glm::vec2(230)));
    UIImage& chest = AddPicture(stage,
        {.picture = Picture("icons/chest"), .place = Center({barSize.x / 2 + 100, 20}, glm::vec2(330))});
    view.progressText = AddLine(stage, "", Look::titleText, Look::sun, Center({0, -220}, {barSize.x, 230}));
    // In the syntax of fmt: 7, 10 and 3 would become "7/10 (+3)".
    view.progressFormat = "{}/{} (+{})";
    view.feedbacks = AddFilling(view, stage, chest);

    // The title and the old amount depend on data that the view has when it starts, not when it is
    // built. The sun bar copies the slider's value at this moment and keeps it, while the lime one
    // moves on.
    view.started.Subscribe(view, [&view, &title, &before] {
        title.Follow(Localized(TitleKey(view)));
        before.SetNormalized(view.slider->normalizedValue());
    });
}

// ---- The prizes --------------------------------------------------------------------------------------

constexpr float secondsBetweenCards = 0.3f;

void AddPrizeCard(const UIRectangle& cell, int index) {
    // The card is a child of the cell, so its entrance does not disturb the place and scale that
    // AddArrangement gives the cell.
    ShapeImage& card = MakeCard(cell.object().Add("Card"), cardSize);
    ShapeImage& ground = AddCardGround(card, Look::pool, 310);
    ShapeImage& disc = AddDisc(card, Look::sun, TopRight({-44, -64}, glm::vec2(150)));

    RewardTileView& tile = card.object().Add<RewardTileView>();
    tile.gameLabel = AddLine(ground, "", Look::smallText, white, BottomStrip(56, 6, 20));
    tile.showsModImage = true;
    tile.tileImage = AddFigure(ground, Picture("icons/wrapped-gift"), Center({0, 28}, glm::vec2(212)));
    tile.title = AddLine(disc, "", Look::headingText, Look::ink, Stretched(10));
    tile.progressLabel = AddLine(card, "", Look::bodyText + 4, Look::ink, BottomStrip(186, 14, 20));
    // The cards appear one after the other: index 0 after 0.3 seconds, index 2 after 0.9. The
    // sounds alternate between pop-1 and pop-2.
    PopIn(card, secondsBetweenCards * float(index + 1), fmt::format("pop-{}", index % 2 + 1));
}

// The middle of a card among others, in rows that are each centred.
glm::vec2 CardPosition(int index, int cardCount, int perRow, glm::vec2 step) {
    const int row = index / perRow;
    // Rounds up, so a last row that is not full counts, too. Five cards in pairs make 3 rows; the
    // card with index 4 is alone in row 2, gets x = 0 and y = 1 - 2 = -1, and is thus centred one
    // step below the middle.
    const int rowCount = (cardCount + perRow - 1) / perRow;
    const int cardsInRow = std::min(perRow, cardCount - row * perRow);
    return step
        * glm::vec2(float(index % perRow) - float(cardsInRow - 1) / 2, float(rowCount - 1) / 2 - float(row));
}

// In one row; on an upright screen in pairs.
SceneObject& AddArrangement(ElementParent parent, int cardCount) {
    // Four or more cards are drawn at 80 percent. The step uses the scaled size plus a gap,
    // because the cell keeps its full size and is scaled afterwards.
    const float scale = cardCount > 3 ? 0.8f : 1;
    const glm::vec2 step = cardSize * scale + (cardCount > 3 ? glm::vec2(50, 72) : glm::vec2(96));
    SceneObject& arrangement = AddGroup(parent, {.name = "Arrangement"}).object();
    // With no cards, nothing is placed. CardPosition is then not called with 0 cards per row,
    // which would divide by zero.
    for (int i = 0; i < cardCount; ++i) {
        UIRectangle& cell = AddGroup(arrangement, {.name = "Cell"});
        cell.transform().SetLocalScale(glm::vec3(scale));
        PlaceBy(cell, Center(CardPosition(i, cardCount, cardCount, step), cardSize),
            Center(CardPosition(i, cardCount, 2, step), cardSize));
        AddPrizeCard(cell, i);
    }
    return arrangement;
}

// Celebrates when the last card is there.
class PrizeConfetti : public Component {
public:
    Ref<SceneObject> confetti;

protected:
    void OnStart() override {
        // Reads the number of prizes at the start, so the view on the same object must have its
        // items by then.
        const auto cardCount = float(object().Find<ClaimRewardResultView>()->items.size());
        // One interval after the last card: three cards appear at 0.3, 0.6 and 0.9 seconds, and
        // the confetti follows at 1.2.
        CallAfter(secondsBetweenCards * (cardCount + 1), [this] {
            confetti->SetActive(true);
            PlaySound(Sound("applause-short"));
        });
    }
};

void FillPrizes(ClaimRewardResultView& view) {
    view.secondsUntilShown = 0.9f;
    AddRays(view);
    SceneObject& confetti = AddGroup(view, {.name = "Confetti"}).object();
    confetti.SetActive(false);
    confetti.Add<Confetti>();
    view.object().Add<PrizeConfetti>().confetti = confetti;

    AddPicture(
        view, {.picture = Picture("icons/chest-open"), .place = BottomCenter({0, -30}, glm::vec2(280))});
    Label& title = AddCenteredLine(view, Localized("reward_yours"), headingSize, 0);
    title.outline = Look::textOutline; // confetti falls behind it
    PlaceBy(title, Center({0, 430}, {lineWidth, 190}), Center({0, 850}, {lineWidth, 190}));
    // One arrangement for each possible number of prizes, so that the number is also the index.
    // That is why the empty one for 0 is needed and the limit is included.
    for (int count = 0; count <= RewardManager::drawsPerChest; ++count)
        view.tileArrangementByItemCount.push_back(AddArrangement(view, count));
}

void FillCover(RewardSystem::SceneTransitionView& view) {
    constexpr float widerThanAnyScreen = 4400;
    constexpr float growSeconds = 0.9f;
    ShapeImage& disc =
        AddPanel(view, {.color = Look::ink, .place = Center({}, glm::vec2(1)), .name = "Disc"});
    // The growth starts slowly: after half the time, a cubic curve has covered an eighth of the
    // way, about 550. The picture of 300 by 300 appears at that moment and already has the dark
    // disc behind it.
    Animate(PropertyOf(disc.rectangle(), &UIRectangle::sizeDelta, &UIRectangle::SetSizeDelta),
        glm::vec2(widerThanAnyScreen), {.seconds = growSeconds, .easing = Easing::InCubic});
    PopIn(AddPicture(view, {.picture = Picture("icons/zumalo"), .place = Center({}, glm::vec2(300))}),
        growSeconds / 2, "whoosh-short");
}

// While "Game over" stands still, this fetches what the later screens need, so that none of them begins with
// a hitch: the sounds on workers, the pictures one in each frame.
class Preloader : public Component {
protected:
    void OnCreated() override {
        // The member keeps the clips loaded for as long as this component exists. The names must
        // match those the screens ask for, or the loading gains nothing.
        for (const char* name : {"score-counted", "coin", "level-up", "reward-reveal", "applause-short"})
            sounds_.push_back(Sound(name));
    }

    void OnFrame() override {
        static constexpr const char* names[] {"icons/coin", "icons/chest", "icons/chest-open",
            "icons/wrapped-gift", "icons/zumalo", "signs/gift"};
        // The number of pictures held is also the index of the next name. After six frames the
        // list is complete and this does nothing more.
        if (pictures_.size() < std::size(names))
            pictures_.push_back(Picture(names[pictures_.size()]));
    }

private:
    std::vector<std::shared_ptr<AudioClip>> sounds_;
    std::vector<PictureRef> pictures_;
};

PostGameUIViewManager& BuildManager(
    SceneObject& object, const Template<BunnyHopSummaryView>& bunnyHopSummary) {
    PostGameUIViewManager& manager = object.Add<PostGameUIViewManager>();
    object.Add<Preloader>();
    manager.baseSortingOrder = aboveTheGame;
    // Created right away, inactive, under the manager's own object. The screens below are handed
    // over as templates.
    manager.backgroundView = ScreenTemplate("BackgroundView", FillBackground).Instantiate(object);
    manager.templates = {ScreenTemplate("GameOverView", FillGameOver),
        ScreenTemplate("ScoreSummaryView", FillScore), bunnyHopSummary,
        ScreenTemplate("RewardProgressView", FillProgress), ChestTemplate(),
        ScreenTemplate("ClaimRewardResultView", FillPrizes),
        ScreenTemplate("SceneTransitionView", FillCover)};
    return manager;
}

} // namespace

Template<PostGameUIViewManager> PostGameTemplate(Template<BunnyHopSummaryView> bunnyHopSummary) {
    // The summary's template is moved into the lambda, so the result does not refer to the
    // caller's parameter and can be instantiated later.
    return {"PostGameUIViewManager",
        [summary = std::move(bunnyHopSummary)](
            SceneObject& object) -> PostGameUIViewManager& { return BuildManager(object, summary); }};
}
