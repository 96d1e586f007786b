#pragma once

#include "engine/testing/TestInput.h"
#include "engine/testing/TestWorld.h"
#include "engine/ui/Elements.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/ui/KeyboardController.h"
#include "foundation/ui/ViewManager.h"
#include "gameframework/ingame/summary/GameSummaryView.h"
#include "gameframework/ingame/summary/GameSummaryViewModel.h"
#include "gameframework/ingame/summary/GameSummaryViewSection.h"

// The summary by itself, with the sections of one game.
class TestSummary : public testing::Test {
protected:
    explicit TestSummary(std::function<void(GameSummaryView&)> addOwnSections = {})
        : view(GameSummaryView::StandardTemplate(addOwnSections).Instantiate(manager.object())) {}

    void Show(GameSummaryType type, float previousBest = 0) {
        game->gameSummaryType = type;
        model = std::make_shared<GameSummaryViewModel>(game, session, previousBest);
        view.SetModel(model);
        world.Step(1); // the score has counted up
    }

    // From the first one to the right.
    std::string ButtonsReachedByKeys() {
        TestInput input;
        view.object().Find<KeyboardController>()->SelectButtonWithSortOrder(0);
        std::string reached = SelectedObject()->name;
        for (int i = 0; i < 9 && SelectedObject()->name != "close"; ++i) {
            input.Tap(Key::Right);
            reached += ", " + SelectedObject()->name;
        }
        return reached;
    }

    TestWorld world;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    GameSummaryView& view;
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    std::shared_ptr<Session> session = std::make_shared<Session>(GameId::Reaction, DateTime::UtcNow(), true);
    std::shared_ptr<GameSummaryViewModel> model;
};
