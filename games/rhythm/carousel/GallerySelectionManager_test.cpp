/*
 * Drives a whole carousel through the pointer and through calls, and checks where its items come
 * to rest and which events it sends. Make builds one from generated items, has its events written
 * to the log as short texts, and lets its first frames pass. A test then taps, drags or navigates,
 * waits with Settle for the snap to end, and compares the log or the items' places. Taking the log
 * also empties it, which keeps the events of the start apart from those of the test's own steps.
 */
#include "games/rhythm/carousel/GallerySelectionManager.h"

#include "engine/scene/Ref.h"
#include "engine/scene/SceneObject.h"
#include "engine/testing/InterfaceTest.h"
#include "engine/text/Localization.h"
#include "engine/ui/Elements.h"
#include "engine/ui/Place.h"
#include "games/rhythm/art/Sheets.h"
#include "games/rhythm/carousel/GalleryItemView.h"
#include "games/rhythm/carousel/GalleryPaginationItem.h"
#include "games/rhythm/carousel/GalleryPaginationView.h"

#include <fmt/format.h>
#include <functional>
#include <gtest/gtest.h>
#include <string>

namespace Rhythm {

namespace {

class Carousel : public InterfaceTest {
protected:
    // The settings from `fill` go in before the items are generated. The events are subscribed to
    // before the first Settle, or those of the start would be missed.
    GallerySelectionManager& Make(int count, const std::function<void(GallerySelectionManager&)>& fill = {}) {
        GallerySelectionManager& gallery = AddGallery(screen.object(), Center(), fill);
        gallery.autoGenerateItemsCount = count;
        gallery.AutoGenerateItems();
        gallery.InitIndexSet.Subscribe(
            gallery, [this](int index) { log.push_back(fmt::format("init {}", index)); });
        gallery.QuickIndexChanged.Subscribe(
            gallery, [this](int from, int to) { log.push_back(fmt::format("quick {} {}", from, to)); });
        gallery.ConfirmedIndexChanged.Subscribe(
            gallery, [this](int from, int to) { log.push_back(fmt::format("rest {} {}", from, to)); });
        gallery.onItemsClickedEvent.Subscribe(gallery,
            [this](int index, bool isCenter) { log.push_back(fmt::format("tap {} {}", index, isCenter)); });
        Settle();
        return gallery;
    }

    // A snap takes 30 frames by default, so 32 let it finish.
    void Settle() {
        for (int frame = 0; frame < 32; ++frame)
            world.Step(1 / 60.0f);
    }

    // Here x counts from the middle of the screen, where the selected item comes to rest; XOf is
    // the way back.
    glm::vec2 At(float x) { return screen.transform().ToWorld({x, 0, 0}); }
    float XOf(const Ref<GalleryItemView>& item) {
        return screen.transform().ToLocal(item->transform().position()).x;
    }
};

TEST_F(Carousel, ShrinksTheItemsBesideTheMiddleAndShowsOnlyAWindow) {
    for (const bool isLinear : {false, true}) {
        GallerySelectionManager& gallery = Make(10, [&](GallerySelectionManager& added) {
            added.hasScaleTransition = true;
            added.linearScale = isLinear;
            added.start_level = 5;
        });
        EXPECT_EQ(TakeLog(), (Texts {"quick -1 5", "init 5", "rest 5 5"}));
        EXPECT_NEAR(XOf(gallery.items[5]), 0, 0.01);
        // Items are 300 wide with gaps of 20, and shrink to 0.8 at most. In steps, the neighbour
        // has scale 0.9, so its middle is 150 + 20 + 135 = 305 away, and the next is at 150 + 20 +
        // 270 + 20 + 120 = 580. With linearScale both have 0.8, which gives 290 and 550.
        EXPECT_NEAR(XOf(gallery.items[4]), isLinear ? -290 : -305, 0.01);
        EXPECT_NEAR(XOf(gallery.items[7]), isLinear ? 550 : 580, 0.01);
        EXPECT_NEAR(gallery.items[6]->transform().localScale().x, isLinear ? 0.8 : 0.9, 1e-4);
        EXPECT_EQ(gallery.object().FindAllInChildren<GalleryItemView>().size(), 5u);
    }
}

TEST_F(Carousel, FollowsADragAndSnaps) {
    GallerySelectionManager& gallery = Make(5);
    TakeLog();
    // The drag covers 700 and an item takes up 320, so it passes two items and ends nearest to
    // item 2. The rest event must wait for the snap.
    input.Drag(At(300), At(-400));
    EXPECT_EQ(TakeLog(), (Texts {"quick 0 1", "quick 1 2"}));
    Settle();
    EXPECT_EQ(TakeLog(), (Texts {"rest 2 2"}));
    EXPECT_NEAR(XOf(gallery.items[2]), 0, 0.01);

    // With the swipe area off, neither a drag nor a tap may leave anything in the log.
    gallery.UpdateGalleryColliderState(false);
    input.Drag(At(300), At(-400));
    input.Tap(At(0));
    Settle();
    EXPECT_EQ(TakeLog(), Texts());
}

TEST_F(Carousel, TellsOfTapsAndGoesToASideItem) {
    Make(5);
    TakeLog();
    input.Tap(At(0));
    // Item 1 stands one pitch, 300 + 20, to the right of the middle.
    input.Tap(At(320));
    Settle();
    EXPECT_EQ(TakeLog(), (Texts {"tap 0 true", "tap 1 false", "quick 0 1", "rest 1 1"}));
}

TEST_F(Carousel, LoopsBothWays) {
    GallerySelectionManager& gallery = Make(6, [](GallerySelectionManager& added) {
        added.infiniteLoop = true;
        added.hasScaleTransition = true;
    });
    // From item 0 this leads to the unwrapped index -1, which is item 5, with item 0 as its right
    // neighbour.
    gallery.GoToPrev();
    Settle();
    EXPECT_EQ(gallery.currentConfirmedIndex, 5);
    EXPECT_NEAR(XOf(gallery.items[5]), 0, 0.01);
    EXPECT_NEAR(XOf(gallery.items[0]), 305, 0.01);

    // Two items onwards from 5 is 7, which wraps to 1 among six items.
    input.Drag(At(400), At(-300));
    Settle();
    EXPECT_EQ(gallery.currentConfirmedIndex, 1);
}

TEST_F(Carousel, StopsAtItsEndsWithTooFewItemsForALoop) {
    GallerySelectionManager& gallery =
        Make(3, [](GallerySelectionManager& added) { added.infiniteLoop = true; });
    EXPECT_EQ(world.TakeErrors(), Texts {"Can't support loop with less than 4 items."});
    // The loop is refused, so neither the button nor a drag to the right may lead beyond item 0.
    gallery.GoToPrev();
    input.Drag(At(-400), At(400));
    Settle();
    EXPECT_NEAR(XOf(gallery.items[0]), 0, 0.01);
}

TEST_F(Carousel, DoesNothingWithoutItems) {
    GallerySelectionManager& gallery =
        Make(0, [](GallerySelectionManager& added) { added.infiniteLoop = true; });
    // There is no item to wrap an index to, so the move must come to nothing, and not even the
    // start sends an event.
    gallery.GoToNext();
    EXPECT_EQ(gallery.GetCurrentNearestItemIndex(), -1);
    EXPECT_EQ(TakeLog(), Texts());
}

TEST_F(Carousel, PaginationShowsAnExcerpt) {
    SceneObject& object = screen.object().Add("Pagination");
    GalleryPaginationView& pagination = object.Add<GalleryPaginationView>();
    pagination.itemsContainer = object.Add("Pages");
    pagination.visibleItems = 7;
    pagination.itemTemplate = {"Page", [](SceneObject& page) -> GalleryPaginationItem& {
                                   GalleryPaginationItem& item = page.Add<GalleryPaginationItem>();
                                   item.textType = GalleryPaginationItem::TextType::Numeric;
                                   item.textNormal = AddLabel(page, {.text = ""});
                                   return item;
                               }};
    pagination.hasGalleryManager = false;
    pagination.totalItemsCount = 12;
    GallerySelectionManager& gallery = Make(12, [&](GallerySelectionManager& added) {
        added.indicatorType = GallerySelectionManager::IndicatorType::Pagination;
        added.galleryPagination = pagination;
    });
    const auto shown = [&] {
        std::string row;
        for (const Ref<GalleryPaginationItem>& item : pagination.items) {
            const bool isSelected = item->itemState == GalleryPaginationItem::ItemState::Selected;
            row += item->textNormal->text() + (isSelected ? "* " : " ");
        }
        return row;
    };

    // The order of the steps matters, as the row depends on the one before. Moving up to index 5
    // puts page 6 last of its three, while moving down to 6 puts page 7 first. Index 7 is still in
    // view after 10, so there only the mark moves.
    const std::pair<int, std::string> steps[] {{4, "1 2 3 4 5* ... 12 "}, {5, "1 ... 4 5 6* ... 12 "},
        {10, "1 ... 8 9 10 11* 12 "}, {7, "1 ... 8* 9 10 11 12 "}, {6, "1 ... 7* 8 9 ... 12 "}};
    for (const auto& [index, row] : steps) {
        gallery.ShowItem(index, false);
        EXPECT_EQ(shown(), row);
    }
    // The 6 is a place in the row, not an index: the seventh place shows page 12, which is index
    // 11.
    pagination.OnPaginationItemsClick(6);
    Settle();
    EXPECT_EQ(gallery.currentConfirmedIndex, 11);
}

} // namespace

} // namespace Rhythm
