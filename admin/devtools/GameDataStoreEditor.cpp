/*
 * Builds a scaled-down list of the editable GameDataStore fields, with a label and a button for
 * each. AddTo lays out the panel, and OnStart adds the rows, each placed by the number of rows
 * before it. Values are read once at the start; after that, a text changes only when its flag is
 * pressed here.
 */
#include "admin/devtools/GameDataStoreEditor.h"

#include "admin/ToolElements.h"

static constexpr float rowHeight = 220;
static constexpr float editorMargin = 20;
static constexpr float listScale = 0.4f; // at which all rows fit a screen

GameDataStoreEditor& GameDataStoreEditor::AddTo(ElementParent parent, const Place& place) {
    ShapeImage& panel = AddPanel(parent,
        {.color = Look::ink,
            .cornerRadius = Tool::cornerRadius,
            .place = place,
            .name = "GameDataStoreEditor"});
    panel.look.outline = Look::casing;
    panel.look.outlineColor = Look::line;
    // Enlarged by as much as the scale shrinks it: a width of 1080 becomes 2700, which at 0.4
    // covers 1080 again.
    ScrollView& list = AddScrollView(panel, {.place = Center({}, place.size / listScale)});
    list.transform().SetLocalScale(glm::vec3(listScale));
    // Rows and content height are set by hand, and automatic layout would compete with that.
    list.content->object().Find<LineLayout>()->SetEnabled(false);
    list.content->object().Find<ContentSizeFitter>()->SetEnabled(false);
    GameDataStoreEditor& editor = panel.object().Add<GameDataStoreEditor>();
    editor.contentTransform = list.content;
    return editor;
}

void GameDataStoreEditor::OnStart() {
    for (const GameDataStoreField& field : GameDataStoreFields())
        if (field.isEditable)
            AddField(field);
    contentTransform->SetSize(Axis::Vertical, float(valueInputs.size()) * rowHeight + editorMargin);
}

static void OnSelectField(bool* flag, Button& input) {
    if (!flag)
        return;
    *flag = !*flag;
    input.label->SetText(FlagText(*flag));
}

void GameDataStoreEditor::AddField(const GameDataStoreField& field) {
    constexpr float textSize = Tool::textSize / listScale;
    // The number of inputs serves as the index of the row, so the input may be added only at the
    // end: the second row starts at 20 + 220 = 240.
    const float top = editorMargin + float(valueInputs.size()) * rowHeight;
    UIRectangle& row = AddGroup(*contentTransform,
        {.place = TopStrip(rowHeight - editorMargin, top, 3 * editorMargin), .name = field.name});
    keyLabels.emplace_back(AddLabel(row,
        {.text = field.name,
            .size = textSize,
            .weight = FontWeight::Bold,
            .place = MiddleLeft(),
            .name = "Key"}));
    Button& input =
        Tool::AddButton(row, field.value, {}, MiddleRight({}, {420, Tool::controlHeight / listScale}));
    input.label->style.size = textSize;
    // Only flags have a pointer; numbers and texts are shown but cannot be pressed.
    input.isInteractable = field.flag;
    // The pointer is copied because the field itself goes away with the list in OnStart.
    input.clicked.Subscribe(input, [flag = field.flag, &input] { OnSelectField(flag, input); });
    valueInputs.emplace_back(input);
}
