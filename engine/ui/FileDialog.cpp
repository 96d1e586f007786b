/*
 * Shows folders and files in a list on a screen of its own and gives the chosen file as the result
 * of a task. ChooseFile sets up that screen and calls Build, which makes the parts and then fills
 * the list through ShowFolder, as each later change of folder does. A press on a file only marks
 * it in Choose. The confirm button, the cancel button and Escape all end in Close, which takes the
 * screen away and completes the answer.
 */
#include "engine/ui/FileDialog.h"

#include "engine/async/Completion.h"
#include "engine/input/Keys.h"
#include "engine/ui/interaction/ArrowNavigation.h"
#include "engine/ui/interaction/FocusScope.h"
#include "engine/ui/interaction/InputDispatcher.h"
#include "engine/ui/interaction/Selection.h"
#include "engine/ui/widgets/ScrollBar.h"

#include <algorithm>

namespace {

using std::filesystem::path;

constexpr int aboveAllScreens = 1000;
constexpr float dialogWidth = 1400;
constexpr float innerWidth = dialogWidth - 2 * Look::dialogInside;
constexpr float listHeight = 540;
constexpr float focusRoom = 20; // for the ring around a row

// Goes byte by byte. The cast is needed because std::tolower is undefined for negative values,
// which bytes above 127 become where char is signed.
std::string Lowercase(std::string text) {
    for (char& character : text)
        character = char(std::tolower(static_cast<unsigned char>(character)));
    return text;
}

// The order of the fields is the order of the list: false sorts before true, which puts folders
// first, then the lowercase name counts. The path decides between names that differ only in case,
// such as "A.osu" and "a.osu".
struct FolderEntry {
    bool isFile;
    std::string sortedName;
    path file;

    auto operator<=>(const FolderEntry&) const = default;
};

// The name is in lowercase.
bool HasExtension(const std::string& name, const std::vector<std::string>& extensions) {
    // The dot is added here, so "osu" fits "beat.osu" but not "beatosu".
    return extensions.empty()
        || std::any_of(extensions.begin(), extensions.end(),
            [&](const std::string& extension) { return name.ends_with("." + Lowercase(extension)); });
}

// Folders first, each kind by name; nothing hidden, and no devices, whose reading may never end. A folder
// that cannot be read is empty.
std::vector<FolderEntry> ListFolder(const path& folder, const std::vector<std::string>& extensions) {
    std::vector<FolderEntry> entries;
    std::error_code error;
    // With an error code nothing is thrown: a folder that fails to open ends the loop at once, and
    // a failure on the way keeps the entries read so far.
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        // Kept apart from `error`, so that one entry that cannot be examined is left out without
        // ending the loop.
        std::error_code isBrokenLink;
        const bool isFile = !entry->is_directory(isBrokenLink);
        const std::string name = Lowercase(entry->path().filename().string());
        const bool isWanted =
            !isFile || (HasExtension(name, extensions) && entry->is_regular_file(isBrokenLink));
        if (isWanted && !isBrokenLink && !name.starts_with('.'))
            entries.push_back({isFile, name, entry->path()});
    }
    std::sort(entries.begin(), entries.end());
    return entries;
}

path NearestFolder(const path& wanted) {
    std::error_code error;
    // Resolves links and dots in the part that exists and keeps the missing rest. The loop then
    // climbs: /data/missing/deeper becomes /data if only that exists. It stops at the root, which
    // has no relative path. An empty result, as after an error, becomes "/".
    path folder = std::filesystem::weakly_canonical(wanted.empty() ? "." : wanted, error);
    while (folder.has_relative_path() && !std::filesystem::is_directory(folder, error))
        folder = folder.parent_path();
    return folder.empty() ? "/" : folder;
}

class FileDialog : public Component {
public:
    Completion<std::optional<path>> answer;

    // ShowFolder comes last, because it uses the extensions, the label, the list and the confirm
    // button set before it.
    void Build(const FileDialogOptions& options) {
        extensions_ = options.extensions;
        LineLayout& dialog = AddDialog(*this, {.width = dialogWidth});
        AddLabel(dialog, {.text = options.title, .size = Look::headingText, .color = Look::ink});
        folderLabel_ = AddFinePrint(dialog, "", innerWidth);
        AddList(dialog);
        AddFooter(dialog, options);
        ShowFolder(NearestFolder(options.folder));
    }

protected:
    void OnFrame() override {
        if (WentDown(Key::Escape))
            Close(std::nullopt);
        // Does the same as the "../" row. The parent of the root is the root itself, so there it
        // only fills the list again.
        if (WentDown(Key::Backspace))
            ShowFolder(folder_.parent_path());
    }

private:
    static Label& AddFinePrint(ElementParent parent, const std::string& text, float width) {
        Label& label = AddLabel(parent,
            {.text = text,
                .size = Look::smallText,
                .weight = FontWeight::Bold,
                .color = Look::line,
                .alignment = HorizontalAlignment::Left,
                .place = Center({}, {width, Look::bodyText})});
        // A long path is made smaller to fit the width, not broken into lines.
        label.isWrapped = false;
        label.shrinksToFit = true;
        label.style.marks = TextMarks::Shown;
        return label;
    }

    void AddList(ElementParent dialog) {
        ShapeImage& frame = AddPanel(dialog,
            {.color = Look::paper,
                .cornerRadius = Look::fieldRadius,
                .place = Center({}, {innerWidth, listHeight})});
        // Spacing and padding leave room for the focus ring, and 2 * 20 = 40 units are kept free
        // for the scroll bar.
        list_ = AddScrollView(frame,
            {.spacing = focusRoom,
                .padding = {focusRoom, focusRoom, focusRoom, focusRoom},
                .place = Stretched(0, 0, 2 * focusRoom, 0)});
        AddScrollBar(frame,
            {.view = list_,
                .color = Look::line,
                .trackColor = white,
                .place = RightStrip(focusRoom, focusRoom, focusRoom)});
    }

    void AddFooter(ElementParent dialog, const FileDialogOptions& options) {
        LineLayout& footer = AddRow(dialog, {.spacing = Look::buttonGap});
        if (!options.filterName.empty())
            AddFinePrint(footer, options.filterName, innerWidth / 4);
        AddButton(footer,
            {.label = options.cancelLabel,
                .icon = "close",
                .kind = ButtonKind::Quiet,
                .isSmall = true,
                .name = "Cancel",
                .onClick = [this] { Close(std::nullopt); }});
        // chosenFile_ is read at the press, not here. Until Choose has set it, the button cannot
        // be used.
        confirmButton_ = AddButton(footer,
            {.label = options.confirmLabel,
                .icon = "check",
                .isSmall = true,
                .name = "Confirm",
                .onClick = [this] { Close(chosenFile_); }});
    }

    // The row's object is named after its text, which Choose relies on to find the row of a file.
    Button& AddEntry(const std::string& text, std::function<void()> onClick) {
        Button& row = AddOption(*list_->content, {.label = text, .onClick = std::move(onClick)});
        row.label->style.marks = TextMarks::Shown;
        row.label->style.maximumLines = 1;
        return row;
    }

    // Takes the path by value, since the caller's copy may belong to a row that is destroyed here.
    void ShowFolder(path folder) {
        folder_ = std::move(folder);
        folderLabel_->SetText(folder_.string());
        // chosenFile_ may still hold a file of the folder before; a disabled button keeps it from
        // being given as the answer.
        confirmButton_->isInteractable = false;
        // The children are walked while they are destroyed, so Destroy must not take them out of
        // the list at once. Switching them off hides them until they are gone.
        for (const std::unique_ptr<SceneObject>& row : list_->content->object().children()) {
            row->SetActive(false);
            row->Destroy();
        }
        // A list still moving from a swipe would carry on in the new folder, which has to begin at
        // its top.
        list_->StopMoving();
        list_->content->SetAnchoredPosition({0, 0});

        // Selected so that the keys have a place to start from, as the row that had the focus is
        // going away.
        Select(AddEntry("../", [this] { ShowFolder(folder_.parent_path()); }).object());
        // The handlers copy the path, because the entries are gone after the loop.
        for (const FolderEntry& entry : ListFolder(folder_, extensions_)) {
            const std::string name = entry.file.filename().string();
            if (entry.isFile)
                AddEntry(name, [this, file = entry.file] { Choose(file); });
            else
                AddEntry(name + "/", [this, inner = entry.file] { ShowFolder(inner); });
        }
    }

    // The focus goes on to the button, so that Return twice takes a file.
    void Choose(const path& file) {
        chosenFile_ = file;
        // Folder rows end in "/", which no file name can, so a folder is not marked by mistake.
        for (const std::unique_ptr<SceneObject>& row : list_->content->object().children())
            row->Find<ShapeImage>()->color = row->name == file.filename().string() ? Look::sun : white;
        confirmButton_->isInteractable = true;
        Select(confirmButton_->object());
    }

    // The screen is switched off before the answer is given, so whoever waits finds the dialog
    // gone. Destroy must leave this component alive until the last line, which still uses it.
    void Close(const std::optional<path>& file) {
        object().SetActive(false);
        object().Destroy();
        answer.Succeed(file);
    }

    std::vector<std::string> extensions_;
    path folder_;
    path chosenFile_;
    Ref<Label> folderLabel_;
    Ref<ScrollView> list_;
    Ref<Button> confirmButton_;
};

} // namespace

Task<std::optional<path>> ChooseFile(SceneObject& parent, const FileDialogOptions& options) {
    SceneObject& object = AddScreen(parent, {.name = "FileDialog", .order = aboveAllScreens}).object();
    // Interface drops input when there are dispatchers but none is enabled; this one keeps it
    // coming while the scene's own is off. The FocusScope keeps the pointer from the screens
    // behind.
    object.Add<InputDispatcher>();
    object.Add<FocusScope>();
    object.Add<ArrowNavigation>();
    FileDialog& dialog = object.Add<FileDialog>();
    dialog.Build(options);
    return dialog.answer.task();
}
