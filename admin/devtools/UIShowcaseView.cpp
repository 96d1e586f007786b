#include "admin/devtools/UIShowcaseView.h"

#include "admin/ToolElements.h"
#include "admin/devtools/ApplePushNotificationTester.h"
#include "admin/devtools/ToggleGameDataStoreFlagButton.h"
#include "admin/devtools/TweenTestManager.h"
#include "admin/devtools/UIShowcaseViewMaanger.h"
#include "engine/motion/Tween.h"
#include "engine/storage/Json.h"
#include "foundation/Logger.h"
#include "foundation/ui/AlertDialogView.h"
#include "foundation/ui/AlertDialogViewModel.h"
#include "foundation/ui/ViewTemplate.h"

#include <fmt/format.h>

static Button& AddHeroTile(ElementParent parent, const Place& place) {
    Button& tile = AddTile(parent, {.place = place, .name = "Hero"});
    tile.label = AddLabel(tile, {.text = "Hero", .size = Look::tileText, .name = "Title"});
    return tile;
}

void UIShowcaseView::OnStart() {
    heroActivityTile->clicked.Subscribe(*this, [this] { GrowHeroTile(); });
}

void UIShowcaseView::GrowHeroTile() {
    Place place = MiddleLeft({}, heroActivityTile->rectangle().size());
    place.pivot = {0.5f, 0.5f};
    Button& clone = AddHeroTile(*this, place);
    clone.clicked.Subscribe(clone, [&clone] { clone.object().Destroy(); });
    UIRectangle& rectangle = clone.rectangle();
    const glm::vec2 position = heroActivityTile->transform().position();
    clone.transform().SetPosition({position, 0});

    Log(LogLevel::Line, WriteJson({{"x", position.x}, {"y", position.y}, {"z", 0}}));
    Log(LogLevel::Line,
        WriteJson({{"x", rectangle.anchoredPosition().x}, {"y", rectangle.anchoredPosition().y}}));
    Log(LogLevel::Line, fmt::format("{}", rectangle.size().x));
    Log(LogLevel::Line, fmt::format("{}", rectangle.size().y));

    const TweenOptions growth {.seconds = 0.5f, .easing = Easing::OutCubic};
    const glm::vec2 screen = canvas().rectangle().size();
    Label& title = *clone.label;
    const Property<float> fontSize = PropertyOf(
        title, [&title] { return title.style.size; }, [&title](float size) { title.style.size = size; });
    const Property<float> greenAndBlue = PropertyOf(
        title, [&title] { return title.color.green; },
        [&title](float share) {
            title.color = {1, share, share};
        });
    Animate(PropertyOf(rectangle, &UIRectangle::sizeDelta, &UIRectangle::SetSizeDelta), screen, growth);
    Animate(PropertyOf(rectangle, &UIRectangle::anchoredPosition, &UIRectangle::SetAnchoredPosition),
        {screen.x / 2, 0}, growth);
    Animate(fontSize, 150, growth);
    Animate(PartOf(LocalPositionOf(title.object()), 1), 300, growth);
    Animate(greenAndBlue, 0, growth); // from white to red
}

// ---- Dialogs -----------------------------------------------------------------------------------------

Task<void> UIShowcaseView::OpenAlertDialog() {
    const auto model = std::make_shared<AlertDialogViewModel>(AlertDialogViewModel::Options {.title = "a",
        .content = "b",
        .inputFieldText = "c",
        .inputFieldPlaceholderText = "d",
        .leftButtonText = "",
        .rightButtonText = ""});
    const Ref<AlertDialogView> dialog = co_await AlertDialogView::Open(*this, model);
    for (AsyncMessageBroker<>* button : {&model->onTapLeftButton, &model->onTapRightButton})
        button->Subscribe(*dialog, [dialog] { Forget(dialog->Close()); });
}

Task<void> UIShowcaseView::OpenInputPromptDialog() {
    const auto model = std::make_shared<AlertDialogViewModel>(AlertDialogViewModel::Options {.title = "title",
        .content = "content",
        .inputFieldText = "",
        .inputFieldPlaceholderText = "Enter text ...",
        .leftButtonText = "left",
        .rightButtonText = "right"});
    const Ref<AlertDialogView> dialog = co_await AlertDialogView::Open(*this, model);
    for (AsyncMessageBroker<>* button : {&model->onTapLeftButton, &model->onTapRightButton})
        button->Subscribe(*dialog, [dialog] {
            Logger::Log("Input = " + dialog->inputField->text());
            Forget(dialog->Close());
        });
}

// ---- The scene ---------------------------------------------------------------------------------------

static void FillShowcase(UIShowcaseView& view) {
    Tool::SetUpScreen(view.object());
    LineLayout& stack = Tool::AddStack(view, LeftStrip(640, 48, 48), "Buttons");
    Tool::AddHeading(stack, "Dialogs");
    Tool::AddButton(stack, "Alert Dialog", [&view] { view.OnTapOpenAlertDialog(); });
    Tool::AddButton(stack, "Input Prompt Dialog", [&view] { view.OnTapOpenInputPromptDialog(); });
    Tool::AddHeading(stack, "Flags");
    for (const std::string flag :
        {"enableSceneRecorder", "enableThumbnailCapturer", "enableVideoFrame", "enableCvDetection"})
        Tool::AddButton(stack, flag + " ", {}).object().Add<ToggleGameDataStoreFlagButton>().fieldName = flag;

    view.heroActivityTile = AddHeroTile(view, Center({0, 200}, {558, 378}));
    Label& tweened =
        AddLabel(view, {.text = "Press A to tween this", .place = Center({0, -300}), .name = "Tweened"});
    view.object().Add<TweenTestManager>().testObject = tweened.object();
    view.object().Add<ApplePushNotificationTester>();
}

void BuildDebugWidgetsScene(SceneObject& scene) {
    UIShowcaseViewMaanger& manager = scene.Add("UIShowcaseViewMaanger").Add<UIShowcaseViewMaanger>();
    manager.uiShowcaseVeiw =
        ViewTemplate<UIShowcaseView>({.name = "UIShowcaseView"}, FillShowcase).Instantiate(manager.object());
}
