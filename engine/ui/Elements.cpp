/*
 * Builds the elements of an interface from option structs, by putting components on new objects
 * below a parent. Nearly everything goes through AddObject, which settles the rectangle and
 * whether content decides the size; larger elements are put together from the smaller ones.
 * Controls get their parts and starting value first and their listener last, so that building one
 * does not report a change. What is returned is the component a caller goes on working with, which
 * is not necessarily on the outermost object.
 */
#include "engine/ui/Elements.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/ClipChildren.h"
#include "engine/ui/widgets/TextCursor.h"

// Every element is an object with a rectangle. Where its place gives no size, it has its own: a fixed one,
// or where that is 0, too, the size of its content.
static SceneObject& AddObject(
    SceneObject& parent, const std::string& name, Place place, glm::vec2 ownSize = {0, 0}) {
    SceneObject& object = parent.Add(name);
    FitMode fits[2];
    for (int axis = 0; axis < 2; ++axis) {
        // An axis is open when both anchors coincide and the size is 0: neither the parent nor the
        // place gives it an extent. With equal anchors, size {300, 0} and own size {0, 80}, x
        // keeps 300 and y becomes 80. With size {0, 0}, y is still 80, but x is left to the
        // content.
        const bool isOpen = place.anchorMin[axis] == place.anchorMax[axis] && place.size[axis] == 0;
        fits[axis] = isOpen && ownSize[axis] == 0 ? FitMode::PreferredSize : FitMode::Unconstrained;
        if (isOpen)
            place.size[axis] = ownSize[axis];
    }
    place.ApplyTo(UIRectangle::On(object));
    // One fitter serves both axes; the axis that has a size is marked unconstrained, so the fitter
    // leaves it alone.
    if (fits[0] == FitMode::PreferredSize || fits[1] == FitMode::PreferredSize) {
        ContentSizeFitter& fitter = object.Add<ContentSizeFitter>();
        fitter.horizontalFit = fits[0];
        fitter.verticalFit = fits[1];
    }
    return object;
}

static void AddSurface(SceneObject& object, const Color& color, float cornerRadius) {
    ShapeImage& surface = object.Add<ShapeImage>();
    surface.color = color;
    surface.look.cornerRadius = cornerRadius;
}

// ---- Containers ------------------------------------------------------------------------------------

Canvas& AddScreen(ElementParent parent, const CanvasOptions& options) {
    SceneObject& object = static_cast<SceneObject&>(parent).Add(options.name);
    Canvas& canvas = object.Add<Canvas>([&](Canvas& added) { added.order = options.order; });
    // Has to follow the canvas: the scaler looks for it on the same object and dereferences the
    // result as soon as it is enabled.
    object.Add<CanvasScaler>([&](CanvasScaler& scaler) {
        scaler.referenceResolution = options.referenceResolution;
        scaler.matchWidthOrHeight = options.matchWidthOrHeight;
    });
    return canvas;
}

UIRectangle& AddGroup(ElementParent parent, const GroupOptions& options) {
    return UIRectangle::On(AddObject(parent, options.name, options.place));
}

ShapeImage& AddPanel(ElementParent parent, const PanelOptions& options) {
    ShapeImage& panel = AddObject(parent, options.name, options.place).Add<ShapeImage>();
    panel.color = options.color;
    panel.look.cornerRadius = options.cornerRadius;
    if (options.hasShadow)
        panel.look.shadow = Look::shadow;
    return panel;
}

template <class Line> static LineLayout& AddLine(SceneObject& parent, const LineOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    // A line without a visible background gets no graphic at all, so the gaps between its elements
    // do not catch the pointer.
    if (options.background.alpha > 0)
        AddSurface(object, options.background, options.cornerRadius);
    Line& line = object.template Add<Line>();
    line.spacing = options.spacing;
    line.padding = options.padding;
    line.horizontalAlignment = options.horizontal;
    line.verticalAlignment = options.vertical;
    return line;
}

LineLayout& AddRow(ElementParent parent, const LineOptions& options) {
    return AddLine<RowLayout>(parent, options);
}

LineLayout& AddColumn(ElementParent parent, const LineOptions& options) {
    return AddLine<ColumnLayout>(parent, options);
}

GridLayout& AddGrid(ElementParent parent, const GridOptions& options) {
    GridLayout& grid = AddObject(parent, options.name, options.place).Add<GridLayout>();
    grid.cellSize = options.cellSize;
    grid.spacing = options.spacing;
    grid.columns = options.columns;
    grid.padding = options.padding;
    return grid;
}

// Its content is still missing.
static ScrollView& AddScrollWindow(SceneObject& parent, const std::string& name, const Place& place) {
    SceneObject& object = AddObject(parent, name, place);
    AddSurface(object, transparent, 0); // so that the room between the elements can be dragged
    object.Add<ClipChildren>();
    return object.Add<ScrollView>();
}

ScrollView& AddScrollView(ElementParent parent, const ScrollOptions& options) {
    ScrollView& view = AddScrollWindow(parent, options.name, options.place);
    view.isHorizontal = options.isHorizontal;
    view.isVertical = !options.isHorizontal;
    view.snapsToItems = options.snapsToItems;

    // The strip has no thickness in the direction of scrolling. That leaves this axis open in
    // AddObject, so the content grows with its elements there.
    Place place = options.isHorizontal ? LeftStrip(0) : TopStrip(0);
    // The pivot is the point that stays put when the size changes, here the corner where the first
    // element stands. New elements therefore extend the content away from the start.
    place.pivot = {0, 1};
    const LineOptions line {.spacing = options.spacing,
        .padding = options.padding,
        .horizontal = HorizontalAlignment::Left,
        .vertical = VerticalAlignment::Top,
        .place = place,
        .name = "Content"};
    // Added below the view, whose object carries the clip, so that elements scrolled out of the
    // window are neither drawn nor hit.
    LineLayout& content = options.isHorizontal ? AddRow(view, line) : AddColumn(view, line);
    content.stretchesChildren = true;
    view.content = UIRectangle::On(content.object());
    return view;
}

TableView& AddTable(ElementParent parent, const TableOptions& options) {
    constexpr float titleHeight = 72;
    SceneObject& object = AddObject(parent, options.name, options.place);
    TableView& table = object.Add<TableView>();
    table.columns = options.columns;
    table.elementCount = options.elementCount;
    table.header = AddPanel(
        object, {.color = Look::ink, .cornerRadius = 0, .place = TopStrip(titleHeight), .name = "Titles"})
                       .object();
    // Leaves out the top 72 units, which the titles fill. The titles are a sibling of this window,
    // not part of its content, so they stay in place while the rows scroll.
    ScrollView& list = AddScrollWindow(object, "List", Stretched(0, titleHeight, 0, 0));
    // A height of 1 instead of 0 keeps the axis from being open. AddObject would otherwise add a
    // fitter, though this plain group has no layout to take a size from.
    Place content = TopStrip(1);
    content.pivot = {0, 1};
    list.content = AddGroup(list, {.place = content, .name = "Content"});
    table.list = list;
    return table;
}

// The column sits inside a cover that dims what is behind it, and its height of 0 lets it fit its
// content. Only the column is returned: to take the whole dialog away, go through its parent,
// because removing the column alone leaves the cover in place.
LineLayout& AddDialog(ElementParent parent, const DialogOptions& options) {
    ShapeImage& cover = AddPanel(parent,
        {.color = Look::ink.WithAlpha(Look::dialogDim), .cornerRadius = 0, .name = options.name + " cover"});
    const float inside = Look::dialogInside;
    LineLayout& dialog = AddColumn(cover,
        {.background = white,
            .cornerRadius = Look::dialogRadius,
            .spacing = options.spacing,
            .padding = {inside, inside, inside, inside},
            .place = Center({}, {options.width, 0}),
            .name = options.name});
    return dialog;
}

ShapeImage& AddFrame(ElementParent parent, const FrameOptions& options) {
    ShapeImage& frame = AddPanel(parent,
        {.color = transparent,
            .cornerRadius = options.cornerRadius,
            .place = options.place,
            .name = options.name});
    frame.look.outline = options.width;
    frame.look.outlineColor = options.color;
    frame.look.outlineGap = Look::casing;
    frame.look.gapColor = Look::ink;

    // The edge lies outside the coloured outline and the gap next to it. Its radius grows by as
    // much as its rectangle, so the corners stay parallel: with a width of 6 and a casing of 2, a
    // radius of 20 becomes 28.
    const float outside = options.width + Look::casing;
    ShapeImage& edge = AddPanel(frame,
        {.color = transparent,
            .cornerRadius = options.cornerRadius + outside,
            .place = Stretched(-outside),
            .name = "Edge"});
    edge.look.outline = Look::casing;
    edge.look.outlineColor = Look::ink;
    // A frame lies over other elements, and its panels cover its whole rectangle even where they
    // are transparent. Without this they would keep the pointer from what is underneath.
    frame.takesInput = edge.takesInput = false;
    return frame;
}

// ---- What is only seen -----------------------------------------------------------------------------

Label& AddLabel(ElementParent parent, const LabelOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    Label& label = object.Add<Label>();
    label.style.size = options.size;
    label.style.weight = options.weight;
    label.style.alignment = options.alignment;
    label.color = options.color;
    label.outline = options.outline;
    label.outlineColor = options.outlineColor;
    // The pointer passes through the text to the surface behind it, which is what makes a button
    // or a field react when its label is tapped.
    label.takesInput = false;
    // The text has to be there before the name is chosen, since an unnamed label is called after
    // it. The name is taken once and does not follow later changes of the text.
    label.Follow(options.text);
    if (object.name.empty())
        object.name = label.text();
    return label;
}

Pill AddPill(ElementParent parent, const PillOptions& options) {
    // Decides between two forms. Without a wrap width the pill has a fixed height and one line
    // that shrinks to fit. With one, the height is left open, the content sets it, and
    // options.height is only the minimum.
    const bool wraps = options.wrapWidth > 0;
    SceneObject& object = AddObject(parent, options.name, options.place, {0, wraps ? 0 : options.height});
    // A wrapped pill keeps the radius of its single-line height. At a height of 100 the corners
    // stay at 50 even when three lines make it much taller, where full rounding would cut into the
    // text.
    AddSurface(object, options.background, wraps ? options.height / 2 : Look::fullRound);
    LayoutElement& least = object.Add<LayoutElement>();
    least.minWidth = options.minWidth;
    RowLayout& row = object.Add<RowLayout>();
    row.spacing = options.size / 3;
    // A pill of a given width lets its text have most of it.
    const float inside = options.place.size.x > 0 ? Look::badgeInside : options.inside;
    row.padding = {.left = inside, .right = inside};
    if (wraps) {
        least.minHeight = options.height;
        // Room above and below is needed only here, where the height comes from the content; a
        // fixed height already centers its single line.
        row.padding.top = row.padding.bottom = options.size / 2;
    }
    row.horizontalAlignment = HorizontalAlignment::Center;
    row.verticalAlignment = VerticalAlignment::Middle;

    Pill pill {.surface = *object.Find<ShapeImage>(), .label = {}};
    // Added before the label because the row places its children in tree order, so the sign stands
    // in front of the text. Its size follows the text: at half the button text size it is half of
    // Look::signSize.
    if (!options.icon.empty())
        AddSign(object,
            {.sign = options.icon,
                .size = options.size * Look::signSize / Look::buttonText,
                .color = options.color});
    if (options.text) {
        Label& label = AddLabel(object, {.text = options.text, .size = options.size, .color = options.color});
        label.isWrapped = wraps;
        label.shrinksToFit = !wraps;
        if (wraps)
            label.style.maximumWidth = options.wrapWidth;
        pill.label = label;
    }
    // Without a text the pill's label stays empty, so the icon's name serves instead. Callers of
    // AddPill have to expect an empty label as well.
    if (object.name.empty())
        object.name = pill.label ? pill.label->text() : options.icon;
    return pill;
}

UIImage& AddPicture(ElementParent parent, const PictureOptions& options) {
    UIImage& image = AddObject(parent, options.name, options.place).Add<UIImage>();
    image.picture = options.picture;
    image.fit = options.fit;
    image.color = options.color;
    image.cornerRadius = options.cornerRadius;
    return image;
}

UIImage& AddSign(ElementParent parent, const SignOptions& options) {
    // The square size counts only on axes the place leaves open, so a place with its own size
    // overrides options.size.
    SceneObject& object = AddObject(parent, options.sign, options.place, glm::vec2(options.size));
    UIImage& image = object.Add<UIImage>();
    image.picture = Picture("signs/" + options.sign);
    image.color = options.color;
    image.takesInput = false;
    return image;
}

// Returns the inner bar, not the track, because its fillAmount is what changes as things progress.
// To move or remove the whole element, take the bar's parent.
ShapeImage& AddProgressBar(ElementParent parent, const ProgressBarOptions& options) {
    ShapeImage& track =
        AddPanel(parent, {.color = options.trackColor, .place = options.place, .name = options.name});
    ShapeImage& bar = AddPanel(track, {.color = options.color, .name = "Bar"});
    bar.fillAmount = options.amount;
    return bar;
}

// ---- What can be pressed ---------------------------------------------------------------------------

namespace {

struct ButtonColors {
    Color surface;
    Color content;
};

ButtonColors ColorsOf(ButtonKind kind) {
    switch (kind) {
    case ButtonKind::Primary:
        return {Look::sun, Look::ink};
    case ButtonKind::Plain:
        return {white, Look::ink};
    case ButtonKind::Quiet:
        return {Look::panel, white};
    case ButtonKind::Danger:
        return {Look::red, white};
    }
    // A kind without a case above ends up here and gets two default-constructed colors.
    return {};
}

Button& AddButtonTo(SceneObject& object, bool isEnabled, const std::function<void()>& onClick) {
    Button& button = object.Add<Button>();
    button.isInteractable = isEnabled;
    // An empty function is not subscribed, since calling one throws std::bad_function_call.
    if (onClick)
        button.clicked.Subscribe(button, onClick);
    return button;
}

} // namespace

Button& AddButton(ElementParent parent, const ButtonOptions& options) {
    const ButtonColors colors = ColorsOf(options.kind);
    const Pill pill = AddPill(parent,
        {.text = options.label,
            .icon = options.icon,
            .size = options.isSmall ? Look::bodyText : Look::buttonText,
            .color = colors.content,
            .background = colors.surface,
            .height = options.isSmall ? Look::smallButtonHeight : Look::buttonHeight,
            .inside = options.isSmall ? Look::smallButtonInside : Look::buttonInside,
            .minWidth = options.minWidth,
            .place = options.place,
            .name = options.name});
    // The button goes on the object that has the pill's surface, so the whole pill can be pressed,
    // padding included. The sign and the label take no input themselves and let the pointer
    // through to it.
    Button& button = AddButtonTo(pill.surface->object(), options.isEnabled, options.onClick);
    button.label = pill.label;
    return button;
}

Button& AddRoundButton(ElementParent parent, const RoundButtonOptions& options) {
    const ButtonColors colors = ColorsOf(options.kind);
    SceneObject& object = AddObject(
        parent, options.name.empty() ? options.icon : options.name, options.place, glm::vec2(options.size));
    AddSurface(object, colors.surface, Look::fullRound);
    // The sign keeps its proportion to the button: one of twice Look::roundButtonSize gets a sign
    // of twice Look::signSize.
    AddSign(object,
        {.sign = options.icon,
            .size = options.size * Look::signSize / Look::roundButtonSize,
            .color = colors.content});
    return AddButtonTo(object, options.isEnabled, options.onClick);
}

Button& AddTile(ElementParent parent, const TileOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    AddSurface(object, options.color, options.cornerRadius);
    // The same radius as the surface, so that a picture put into the tile is cut along its round
    // corners instead of standing out in them.
    object.Add<ClipChildren>().cornerRadius = options.cornerRadius;
    Button& button = AddButtonTo(object, true, options.onClick);
    button.growsWhenSelected = false;
    return button;
}

Button& AddOption(ElementParent parent, const OptionOptions& options) {
    // Unnamed at first, because the label may follow a source whose text is known only once the
    // label exists. The name is filled in at the end.
    SceneObject& object = AddObject(parent, "", Center(), {0, options.height});
    AddSurface(object, options.isChosen ? Look::sun : white, options.height / 2);
    Button& button = AddButtonTo(object, true, options.onClick);
    button.growsWhenSelected = false;
    button.label = AddLabel(object,
        {.text = options.label,
            .size = Look::bodyText,
            .weight = FontWeight::Bold,
            .color = Look::ink,
            .alignment = HorizontalAlignment::Left,
            .place = Stretched(Look::gap, 0, Look::gap, 0)});
    object.name = button.label->text();
    return button;
}

Toggle& AddToggle(ElementParent parent, const ToggleOptions& options) {
    constexpr glm::vec2 trackSize(140, 80);
    constexpr float knobMargin = 10;

    SceneObject& object = AddObject(parent, options.name, options.place, {0, trackSize.y});
    AddSurface(object, transparent, Look::fullRound); // the text belongs to what can be tapped
    RowLayout& row = object.Add<RowLayout>();
    row.spacing = Look::gap;
    row.verticalAlignment = VerticalAlignment::Middle;
    Toggle& toggle = object.Add<Toggle>();

    // Builds the complete look of one state, a colored track with its knob. Both looks exist side
    // by side from the start, and the toggle is given each as an object to show. The knob is 80 -
    // 2 * 10 = 60 across, which leaves the margin of 10 above and below.
    const auto addState = [&](SceneObject& track, bool isOn) -> SceneObject& {
        const float knob = trackSize.y - 2 * knobMargin;
        const glm::vec2 offset(knobMargin, 0);
        ShapeImage& surface =
            AddPanel(track, {.color = isOn ? Look::sun : Look::line, .name = isOn ? "On" : "Off"});
        AddPanel(surface,
            {.color = isOn ? Look::ink : white,
                .place = isOn ? MiddleRight(offset, glm::vec2(knob)) : MiddleLeft(offset, glm::vec2(knob)),
                .name = "Knob"});
        return surface.object();
    };
    ShapeImage& track =
        AddPanel(object, {.color = transparent, .place = Center({}, trackSize), .name = "Track"});
    toggle.targetGraphic = track;
    toggle.shownWhenOff = addState(track.object(), false);
    toggle.shownWhenOn = addState(track.object(), true);
    if (options.label)
        AddLabel(object, {.text = options.label, .color = options.color});

    // Set silently and before the listener is subscribed, so onChange hears only of changes made
    // after the toggle is finished.
    toggle.SetSilently(options.isOn);
    if (options.onChange)
        toggle.changed.Subscribe(toggle, options.onChange);
    return toggle;
}

Slider& AddSlider(ElementParent parent, const SliderOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    AddSurface(object, transparent, Look::fullRound); // the whole height takes the pointer
    Slider& slider = object.Add<Slider>();
    slider.growsWhenSelected = false;
    // Read once, after AddObject has applied the place. The track, the fill and the handle are
    // measured from it as fixed sizes, so changing the slider's height later does not resize them.
    const float height = slider.rectangle().size().y;

    // Between the round ends, so that the handle never stands out.
    const Place track {{0, 0.5f}, {1, 0.5f}, {0.5f, 0.5f}, {0, 0}, {0, height * 0.4f}};
    AddPanel(object, {.color = Look::line, .place = track, .name = "Track"});
    // The handle's middle moves within this range. With a slider 400 wide and 60 high it runs from
    // 30 to 370, so the handle, 60 across, covers 0 to 60 at one end and 340 to 400 at the other.
    UIRectangle& range =
        AddGroup(object, {.place = Stretched(height / 2, 0, height / 2, 0), .name = "Range"});
    // Reaches from the track's left end to the start of the range. At a height of 60 it is 30 wide
    // with its middle at -15, so it covers -30 to 0 in the range and ends under the middle of a
    // handle at the minimum.
    const Place fill {{0, 0.5f}, {0, 0.5f}, {0.5f, 0.5f}, {-height / 4, 0}, {height / 2, height * 0.4f}};
    slider.fill = AddPanel(range, {.color = Look::sun, .place = fill, .name = "Fill"}).rectangle();
    ShapeImage& handle = AddPanel(range,
        {.color = white,
            .place = {{0, 0.5f}, {0, 0.5f}, {0.5f, 0.5f}, {0, 0}, glm::vec2(height)},
            .name = "Handle"});
    handle.look.outline = Look::casing;
    handle.look.outlineColor = Look::line;
    slider.handle = handle.rectangle();
    slider.targetGraphic = handle;

    // Whole numbers and range are settled before the value comes in, and the listener follows
    // last, so onChange is not called for the starting value.
    slider.hasWholeNumbers = options.hasWholeNumbers;
    slider.SetRange(options.min, options.max);
    slider.SetSilently(options.value);
    if (options.onChange)
        slider.changed.Subscribe(slider, options.onChange);
    return slider;
}

// White with a fine edge, so that it can be seen on white, too.
static void AddFieldSurface(SceneObject& object) {
    AddSurface(object, white, Look::fieldRadius);
    ShapeImage& surface = *object.Find<ShapeImage>();
    surface.look.outline = Look::casing;
    surface.look.outlineColor = Look::line;
}

TextField& AddTextField(ElementParent parent, const TextFieldOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    AddFieldSurface(object);
    TextField& field = object.Add<TextField>();
    field.contentKind = options.contentKind;
    field.isMultiline = options.isMultiline;

    const float side = Look::gap + 8;
    // Several lines start at the top and need a distance from the edge; a single line uses the
    // full height.
    const float above = options.isMultiline ? Look::gap : 0;
    UIRectangle& window = AddGroup(object, {.place = Stretched(side, above, side, above), .name = "Window"});
    // Cuts off text that is longer than the field, inside the margins rather than at the field's
    // own edge.
    window.object().Add<ClipChildren>();
    const auto addText = [&](const TextSource& text, const Color& color, const char* name) -> Label& {
        Label& label = AddLabel(window,
            {.text = text,
                .weight = FontWeight::Bold,
                .color = color,
                .alignment = HorizontalAlignment::Left,
                .place = Stretched(),
                .name = name});
        label.isWrapped = options.isMultiline;
        label.style.marks = TextMarks::Shown;
        if (options.isMultiline)
            label.verticalAlignment = VerticalAlignment::Top;
        return label;
    };
    // Placeholder and text share the same rectangle and style, so typed text appears exactly where
    // the hint stood. The text is added second and is therefore drawn over it.
    field.placeholder = addText(options.placeholder, Look::ink.WithAlpha(0.5f), "Placeholder");
    field.label = addText("", Look::ink, "Text");
    // A child of the text with a stretched place, so it shares the text's rectangle, is drawn
    // after it and is clipped by the same window.
    TextCursor& cursor = AddObject(field.label->object(), "Cursor", Stretched()).Add<TextCursor>();
    cursor.color = Look::ink;
    cursor.label = field.label;
    field.cursor = cursor;

    // The starting text arrives without raising an event, and both listeners are attached
    // afterwards.
    field.SetTextSilently(options.text);
    if (options.onChange)
        field.changed.Subscribe(field, options.onChange);
    if (options.onSubmit)
        field.submitted.Subscribe(field, options.onSubmit);
    return field;
}

DropDown& AddDropDown(ElementParent parent, const DropDownOptions& options) {
    SceneObject& object = AddObject(parent, options.name, options.place);
    AddFieldSurface(object);
    DropDown& dropDown = object.Add<DropDown>();
    dropDown.growsWhenSelected = false;
    // The margin on the right is wider than on the left, because it keeps the text clear of the
    // sign that stands there.
    dropDown.label = AddLabel(object,
        {.weight = FontWeight::Bold,
            .color = Look::ink,
            .alignment = HorizontalAlignment::Left,
            .place = Stretched(Look::gap + 8, 0, Look::signSize + Look::gap, 0),
            .name = "Text"});
    dropDown.label->style.maximumLines = 1;
    AddSign(object, {.sign = "down", .color = Look::ink, .place = MiddleRight({Look::gap, 0})});

    // The options go in before the value, which is an index into them.
    dropDown.SetOptions(options.options);
    dropDown.SetSilently(options.value);
    if (options.onChange)
        dropDown.changed.Subscribe(dropDown, options.onChange);
    return dropDown;
}
