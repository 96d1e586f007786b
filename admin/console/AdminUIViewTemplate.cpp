// How the console looks: inputs and queries at the left, the log at the right, and between them a table above
// its videos.

#include "admin/LogPanel.h"
#include "admin/ToolElements.h"
#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/ImportPopup.h"
#include "admin/console/SessionThumbnailCell.h"
#include "admin/console/VideoGridView.h"
#include "engine/text/NumberText.h"
#include "engine/text/TimeText.h"
#include "foundation/ui/ViewTemplate.h"

static constexpr float margin = 24;
static constexpr float controlsWidth = 420;
static constexpr float logWidth = 340;

// ---- Columns -----------------------------------------------------------------------------------------

static std::string CellText(const std::string& text) {
    constexpr std::size_t longestText = 64;
    return Tool::OneLine(text, longestText);
}

static std::string CellText(const DateTime& time) {
    return DateText(time.WithOffset(0), "yyyy-MM-dd HH:mm", "en");
}
static std::string CellText(int number) { return std::to_string(number); }
static std::string CellText(double number) { return CellText(ShortText(number)); }

template <class Value> static std::string CellText(const std::optional<Value>& value) {
    return value ? CellText(*value) : "null";
}

namespace {

// Makes the columns of a table whose rows are one of the model's lists.
template <class Row> class Columns {
public:
    using Source = std::vector<std::shared_ptr<Row>> AdminUIViewModel::*;

    Columns(const AdminUIView& view, Source source) : view_(&view), source_(source) {}

    int rowCount() const { return view_->HasModel() ? int((view_->model().*source_).size()) : 0; }
    const std::shared_ptr<Row>& RowAt(int index) const { return (view_->model().*source_).at(index); }

    // Of a field or an operation of the row. It is sorted by the values, not by their texts.
    template <class Member> TableColumn Text(const char* title, float width, Member member) const {
        const auto valueAt = [*this, member](int index) -> decltype(auto) {
            return std::invoke(member, *RowAt(index)); // a field itself: sorting compares it many times
        };
        return {.title = title,
            .width = width,
            .text = [valueAt](int index) { return CellText(valueAt(index)); },
            .isBefore = [valueAt](int index, int other) { return valueAt(index) < valueAt(other); }};
    }

    TableColumn VideoButton(const char* title, float width) const {
        return {.title = title, .width = width, .fill = [*this](SceneObject& cell, int index) {
                    AddVideoButton(cell, RowAt(index));
                }};
    }

private:
    static void AddVideoButton(SceneObject& cell, std::shared_ptr<Row> row) {
        AddRoundButton(cell,
            {.icon = "play", .size = 50, .name = "Show video", .onClick = [row] { row->DownloadVideo(); }});
    }

    const AdminUIView* view_;
    Source source_;
};

} // namespace

template <class Row>
static AdminTableView& AddAdminTable(
    ElementParent parent, const char* title, const Columns<Row>& rows, std::vector<TableColumn> columns) {
    TableView& table = AddTable(parent,
        {.columns = std::move(columns), .elementCount = [rows] { return rows.rowCount(); }, .name = title});
    table.header->Find<ShapeImage>()->color = Look::line;
    table.object().SetActive(false);
    AdminTableView& adminTable = table.object().Add<AdminTableView>();
    adminTable.table = table;
    return adminTable;
}

static AdminTableView& AddSessionTable(
    ElementParent parent, const char* title, const Columns<SessionTableRow>& rows) {
    using Row = SessionTableRow;
    const TableColumn thumbnail {.title = "", .width = 125, .fill = [rows](SceneObject& cell, int index) {
                                     SessionThumbnailCell::AddTo(cell, rows.RowAt(index)->localId);
                                 }};
    return AddAdminTable(parent, title, rows,
        {rows.VideoButton("Video", 106), thumbnail, rows.Text("Start (UTC)", 278, &Row::startAt),
            rows.Text("Game ID", 388, &Row::gameId), rows.Text("User ID", 228, &Row::createdBy),
            rows.Text("Local ID", 312, &Row::localId), rows.Text("Score", 122, &Row::score),
            rows.Text("Seconds", 142, &Row::durationInSeconds)});
}

enum class Share { Hidden, Shown };

static AdminTableView& AddUserTable(
    ElementParent parent, const char* title, const Columns<UserRecordingStatsTableRow>& rows, Share share) {
    using Row = UserRecordingStatsTableRow;
    std::vector<TableColumn> columns {rows.VideoButton("Videos", 130),
        rows.Text("User ID", 300, &Row::userId), rows.Text("Game", 400, &Row::gameIdString),
        rows.Text("Recorded Days", 270, &Row::numberOfRecordedDays),
        rows.Text("Recordings", 240, &Row::numberOfRecordings)};
    if (share == Share::Shown)
        columns.push_back(rows.Text("%", 120, &Row::percentageOfRecordings));
    return AddAdminTable(parent, title, rows, columns);
}

// ---- The three parts of the screen -------------------------------------------------------------------

static void AddResults(AdminUIView& view) {
    using Model = AdminUIViewModel;
    LineLayout& stack = Tool::AddStack(
        view, Stretched(controlsWidth + 2 * margin, margin, logWidth + 2 * margin, margin), "Results");
    UIRectangle& bar = AddGroup(stack, {.place = TopStrip(Tool::controlHeight), .name = "Bar"});
    view.tableTitle =
        Tool::AddHeading(bar, "Choose a query. Then click a row to drill down, or a title to sort.");
    MiddleLeft().ApplyTo(view.tableTitle->rectangle());
    LineLayout& buttons = AddRow(bar, {.spacing = Tool::gap, .place = MiddleRight()});
    Tool::AddButton(buttons, "Back", [&view] { view.OnTapBackButton(); });
    Tool::AddButton(buttons, "Copy Table", [&view] { view.OnTapCopyTable(); });

    ShapeImage& tables =
        AddPanel(stack, {.color = black.WithAlpha(0.4f), .cornerRadius = 0, .name = "Tables"});
    Tool::FillRestOfStack(tables);
    view.topSessionsTableView =
        AddSessionTable(tables, "Sessions of a game", {view, &Model::topSessionsTableSource});
    view.recentSessionsTableView =
        AddSessionTable(tables, "Recent sessions", {view, &Model::recentSessionsTableSource});
    view.engagedUsersTableView =
        AddUserTable(tables, "Users by engagement", {view, &Model::engagedUsersTableSource}, Share::Hidden);
    view.userRecordingStatsTableView =
        AddUserTable(tables, "Recording stats", {view, &Model::userRecordingStatsTableSource}, Share::Shown);

    view.videoSingleView = VideoGridView::AddTo(stack, 1, 1060);
    view.videoGridView = VideoGridView::AddTo(stack, 6, 500);
}

static void AddControls(AdminUIView& view) {
    LineLayout& stack = Tool::AddStack(view, LeftStrip(controlsWidth, margin, margin), "Controls");
    const auto addQuery = [&](const char* text, void (AdminUIView::*query)()) {
        Tool::AddButton(stack, text, [&view, query] { (view.*query)(); });
    };

    Tool::AddHeading(stack, "Zumalo console");
    view.gameIdDropdown = Tool::AddDropDown(
        stack, {.name = "Game", .onChange = [&view](int value) { view.OnChangeGameIdDropdown(value); }});
    view.dateRangeDropdown = Tool::AddDropDown(
        stack, {.name = "Range", .onChange = [&view](int value) { view.OnChangeDateRangeDropdown(value); }});
    view.recordLimitDropdown = Tool::AddDropDown(stack,
        {.options = {"15 rows", "50 rows", "100 rows", "500 rows", "1000 rows"},
            .name = "Limit",
            .onChange = [&view](int value) { view.OnChangeRecordLimitDropdown(value); }});

    Tool::AddHeading(stack, "Sessions");
    addQuery("Best Sessions", &AdminUIView::OnTapGetBestGameSessionsButton);
    addQuery("Random Sessions", &AdminUIView::OnTapGetRandomGameSessionsButton);
    addQuery("Failed Setups", &AdminUIView::OnTapGetFailedToSetupRecordingsButton);
    Tool::AddButton(stack, "Search Sessions by IDs", [&view] { view.OnTapSearchSessionsByIds(); });

    Tool::AddHeading(stack, "Users");
    addQuery("Most Engaged Users", &AdminUIView::OnTapGetEngagedUsersButton);
    addQuery("Least Engaged Users", &AdminUIView::OnTapGetLeastEngagedUsersButton);
    Tool::AddButton(stack, "Search Users by IDs", [&view] { view.OnTapSearchUsersByIds(); });

    Tool::AddHeading(stack, "One user");
    view.inputUserId = Tool::AddTextField(stack,
        {.placeholder = "User ID",
            .place = TopStrip(Tool::controlHeight),
            .name = "User ID field",
            .onChange = [&view](const std::string& text) { view.OnInputUserIdFieldChanged(text); }});
    addQuery("User Sessions", &AdminUIView::OnTapGetUserSessionsButton);
    addQuery("User Recording Stats", &AdminUIView::OnTapGetUserRecordingStatsButton);
}

static void AddImportPopup(AdminUIView& view) {
    constexpr glm::vec2 fieldSize {976, 640};
    UIRectangle& holder = AddGroup(view, {.name = "ImportPopup"});
    ImportPopup& popup = holder.object().Add<ImportPopup>();
    LineLayout& dialog = AddDialog(holder);
    AddLabel(dialog, {.text = "Paste IDs, one on each line", .color = Look::ink});
    popup.inputField =
        AddTextField(dialog, {.isMultiline = true, .place = Center({}, fieldSize), .name = "IDs"});
    LineLayout& buttons = AddRow(dialog, {.spacing = Look::buttonGap});
    Tool::AddButton(buttons, "Cancel", [&popup] { popup.OnTapCancelImportButton(); });
    Tool::AddButton(buttons, "Import", [&popup] { popup.OnTapImportButton(); });
    holder.object().SetActive(false);
    view.importPopup = popup;
}

Template<AdminUIView> AdminUIView::StandardTemplate() {
    return ViewTemplate<AdminUIView>({.name = "AdminUIView"}, [](AdminUIView& view) {
        Tool::SetUpScreen(view.object());
        AddControls(view);
        AddResults(view);
        view.messagePanelText =
            LogPanel::AddTo(view, LogPanel::Newest::First, RightStrip(logWidth, margin, margin));
        AddImportPopup(view);
    });
}
