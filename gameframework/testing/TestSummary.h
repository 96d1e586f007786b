/*
 * Puts a summary view under a view manager in a test world and gives it a fresh view model at each
 * Show. A test can then look at the view, or ask which buttons the arrow keys reach.
 */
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
        model = std::make_shared<GameSummaryViewModel>(game, session, "", "", previousBest);
        view.SetModel(model);
        world.Step(1); // the score has counted up
    }

    // With any arrows from the first one, in the view's own order.
    std::string ButtonsReachedByKeys() {
        TestInput input;
        KeyboardController& keys = *view.object().Find<KeyboardController>();
        keys.SelectButtonWithSortOrder(0);
        std::vector<Ref<SceneObject>> reached {SelectedObject()};
        // The list grows while it is walked, which makes this a breadth-first search: it ends when
        // no arrow leads to a new object. It goes by index because push_back may invalidate
        // iterators.
        for (std::size_t i = 0; i < reached.size(); ++i)
            for (const Key arrow : {Key::Up, Key::Down, Key::Left, Key::Right}) {
                // Every arrow has to start from the same button, and the tap before may have moved
                // the selection.
                Select(*reached[i]);
                input.Tap(arrow);
                if (std::ranges::count(reached, SelectedObject()) == 0)
                    reached.push_back(SelectedObject());
            }
        std::string names;
        for (const KeyboardControlButton& entry : keys.buttons)
            if (std::ranges::count(reached, Ref<SceneObject>(entry.button->object())) > 0)
                names += (names.empty() ? "" : ", ") + entry.button->object().name;
        return names;
    }

    // Members are initialized in the order of their declaration: the world comes before the
    // objects in its scene, and manager before view, which is instantiated under it.
    TestWorld world;
    ViewManager& manager = ActiveScene().Add("Manager").Add<ViewManager>();
    GameSummaryView& view;
    std::shared_ptr<ActivityBase> game = std::make_shared<ActivityBase>();
    std::shared_ptr<Session> session = std::make_shared<Session>(GameId::Reaction, DateTime::UtcNow(), true);
    std::shared_ptr<GameSummaryViewModel> model;
};
