/*
 * Works the admin console as its users do: the tests load its scene, click buttons by their text,
 * type, and read what comes of it in the log, the tables, the clipboard and the files. One test
 * runs on a real backend filled with sample data, the others on a test server with fixed answers
 * or on none. Query clicks a button, waits for the finished log entry and clears the log, so that
 * one outcome is never taken for the next. Tests that provoke errors take them from the world at
 * their end, because the fixture's destructor accepts only two kinds.
 */
#include "admin/console/AdminTableView.h"
#include "admin/console/AdminUISceneManager.h"
#include "admin/console/AdminUIView.h"
#include "admin/console/AdminUIViewModel.h"
#include "admin/console/ImportPopup.h"
#include "admin/console/SessionThumbnailCell.h"
#include "admin/console/VideoGridView.h"
#include "admin/devtools/PasswordProtectView.h"
#include "admin/testing/SampleData.h"
#include "admin/testing/ToolTest.h"
#include "backend/generated/AdminUISessionTableRow.h"
#include "engine/core/Threads.h"
#include "engine/input/Clipboard.h"
#include "engine/storage/Checksum.h"
#include "engine/storage/Files.h"
#include "engine/testing/TestServer.h"
#include "engine/testing/TestTapper.h"
#include "engine/testing/TestVideos.h"
#include "engine/video/VideoPlayer.h"
#include "foundation/ui/ViewTemplate.h"
#include "gameframework/views/history/SessionVideoView.h"
#include "gameframework/views/history/SessionVideoViewModel.h"

#include <fmt/format.h>

using testing::Each;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

class AdminConsole : public ToolTest {
protected:
    // The console saves downloads in the working directory, so each test gets a folder of its own
    // for it.
    AdminConsole() { std::filesystem::current_path(workingDirectory.path()); }
    ~AdminConsole() override {
        // This runs before workingDirectory is destroyed, so the process has left that folder by
        // then.
        std::filesystem::current_path(projectDirectory);
        for (const std::string& error : world.TakeErrors()) // most sessions have no files
            EXPECT_THAT(error, testing::ContainsRegex("^Failed to download file|The session has no video"));
    }

    static AdminUIView& view() { return *FindAny<AdminUIView>(); }
    static AdminUIViewModel& model() { return view().model(); }

    // The newest entry of the log, as soon as that does not announce more to come.
    std::string Outcome() {
        // The newest entry stands first, and an empty line ends it. If there is only one entry,
        // find returns npos and substr takes the whole log.
        const auto newest = [] {
            const std::string& log = model().messagePanelText.value();
            return log.substr(0, log.find("\n\n"));
        };
        EXPECT_TRUE(world.StepUntil([&] { return !newest().empty() && !newest().ends_with("..."); }))
            << newest();
        const std::string entry = newest();
        // Without this the next call would find the old entry and return at once.
        model().messagePanelText.Set("");
        world.Step(0);
        return entry;
    }

    std::string Query(std::string_view button) {
        Click(button);
        return Outcome();
    }

    // Opens the popup, types one ID per line and imports them. The typing needs no click on the
    // field first.
    std::string Search(std::string_view button, const std::string& ids) {
        Click(button);
        input.Type(ids);
        return Query("Import");
    }

    // Of the rows that are seen, from the top
    static SceneObject& Row(std::size_t row) {
        // at() throws if fewer rows are seen, so a wrong row number fails the test instead of
        // reading past the end.
        return *view().activeTable->table->list->content->object().children().at(row);
    }

    const SessionVideoView& PlayVideoOfRow(std::size_t row, const VideoGridView& list) {
        Click(*Row(row).FindNamed("Show video"));
        // Waits for the first video only. Others in the list may still be loading when this
        // returns.
        EXPECT_TRUE(world.StepUntil([&] {
            return !list.sessionVideoViews.empty() && list.sessionVideoViews[0]->mediaPlayer->IsPrepared();
        }));
        // Lets the video play for a while, so that its time can be checked to have moved on.
        Step(0.5f);
        return *list.sessionVideoViews.at(0);
    }

    // Read before the constructor's body changes the working directory, so it is the folder to go
    // back to.
    const std::filesystem::path projectDirectory = std::filesystem::current_path();
    TestFolder workingDirectory;
};

// One test, for a backend takes a while to start and to fill.
TEST_F(AdminConsole, FindsUsersSessionsAndVideosOnTheRealBackend) {
    const OwnBackend backend;
    UseBackend(backend.address());
    TestVideo::Write(world, world.dataFolder.path() / "video.mp4", 2);
    const std::string video = ReadFile(world.dataFolder.path() / "video.mp4");
    // The sample data can be sent only once the backend answers.
    Wait(WaitForBackend(backend.address()));
    const std::vector<SampleData::User> users = Wait(SampleData::Fill(backend.address(), video));
    Load("AdminScene");
    // Loading the scene logs this entry. It has to be taken first, or the first query would get it
    // as its outcome.
    EXPECT_EQ(Outcome(), "Using Production environment.");

    // From a user to a session, and to its video
    EXPECT_EQ(Query("Least Engaged Users"), "Fetched 15 rows.");
    EXPECT_EQ(model().engagedUsersTableSource[0]->numberOfRecordings, 6);
    EXPECT_EQ(Query("Most Engaged Users"), "Fetched 15 rows.");
    PlayVideoOfRow(0, *view().videoGridView);
    // A row about a user stands for several recordings, so its videos fill a grid, here with six
    // of them.
    EXPECT_THAT(view().videoGridView->sessionVideoViews, SizeIs(6));
    // Selecting a user's row enters the user's ID and asks for the recording stats, with one row
    // for each of three games.
    Click(Row(0));
    EXPECT_EQ(Outcome(), "Fetched 3 rows.");
    EXPECT_EQ(view().inputUserId->text(), users[0].id);
    EXPECT_EQ(Query("Copy Table"), "Copied 3 rows.");
    EXPECT_THAT(ClipboardText(), HasSubstr(users[0].id + "\tWhackAMole\t5\t14\t32\n"));

    // A query reads the limit when it starts, so it has to be set before the click on the row.
    view().recordLimitDropdown->Set(1);
    Click(*view().activeTable->table->header->FindNamed(
        "Recordings")); // the 30 of the reaction drill come second
    Click(Row(1));
    // The row stands for one user and one game, so both become inputs of the query for sessions,
    // as the drop-down shows.
    EXPECT_EQ(Outcome(), "Fetched 30 rows.");
    EXPECT_EQ(view().gameIdDropdown->label->text(), "Reaction");
    // After the second click the highest score comes first. The copied table has to follow that
    // order, with 1000 before 999.
    for (int click = 0; click < 2; ++click)
        Click(*view().activeTable->table->header->FindNamed("Score"));
    EXPECT_EQ(Query("Copy Table"), "Copied 30 rows.");
    EXPECT_THAT(ClipboardText(),
        testing::ContainsRegex("^Date Time\tGame ID\tUser ID\tScore\tDuration\n[-0-9T:.]+Z\treaction\t"
            + users[0].id + "\t1000\t60\n[^\n]*\t999\t"));

    // A session has a single video, so it plays in the single view and not in the grid.
    const SessionVideoView& player = PlayVideoOfRow(1, *view().videoSingleView);
    EXPECT_EQ(player.model()->sessionLocalId, "u0s1");
    EXPECT_GT(player.mediaPlayer->time(), 0);
    // Playing a video also selects its row, which Download and Copy URL below depend on.
    EXPECT_EQ(view().activeTable->table->selectedRow(), 1);
    // Thumbnails arrive later than their rows, so the picture has to be waited for.
    EXPECT_TRUE(world.StepUntil(
        [] { return bool(Row(0).FindInChildren<SessionThumbnailCell>()->rawImage->picture); }));
    EXPECT_THAT(Query("Download"), StartsWith("Downloaded video to "));
    // The file is named after the session's local ID and has to match the uploaded video byte for
    // byte.
    EXPECT_EQ(ReadFile(workingDirectory.path() / "u0s1_720p.mp4"), video);
    EXPECT_EQ(Query("Copy URL"), "Copied video URL: " + player.model()->videoUrl);
    EXPECT_EQ(ClipboardText(), player.model()->videoUrl);
    // This session has a row but no video, so the answer is a message with its ID.
    Click(*Row(7).FindNamed("Show video"));
    EXPECT_THAT(Outcome(), HasSubstr("u0s10 doesn't exist."));
    // Leads back to the table from which the sessions were opened.
    Click("Back");
    EXPECT_EQ(view().activeTable, view().userRecordingStatsTableView);

    // The other queries
    EXPECT_EQ(Query("Random Sessions"), "Fetched 50 rows.");
    EXPECT_EQ(Query("Best Sessions"), "Fetched 50 rows.");
    const std::string bestObjectId = model().topSessionsTableSource[0]->objectId;
    Click(Row(0));
    EXPECT_EQ(Outcome(), "Fetched 30 rows.");
    // The IDs come in quotes, with spaces around them, and as local and object IDs mixed. Each of
    // the three has to find its session.
    EXPECT_EQ(
        Search("Search Sessions by IDs", "\"u0s0\"\n u3s1 \n" + bestObjectId + "\n"), "Fetched 3 rows.");
    // Each user has stats for three games, so two users make six rows.
    EXPECT_EQ(Search("Search Users by IDs", users[1].id + "\n" + users[2].id + "\n"), "Fetched 6 rows.");
    // No choice means all games, which the query for failed setups accepts too.
    view().SetGameIdDropdown({});
    EXPECT_EQ(Query("Failed Setups"), "Fetched 0 rows.");
    EXPECT_EQ(Query("User Sessions"), "Fetched 44 rows.");

    // What a mischievous client writes
    const SampleData::User rogue = Wait(SampleData::CreateUser(backend.address()));
    // This local ID is very long and holds a text mark. The game ID begins like a formula and
    // contains a tab and a line break, either of which could break up a copied table.
    Json bare = SampleData::Session("<color=#ff0000>" + std::string(2000, 'x'), "=1+1\t2\n3", 0, 0);
    // The session also lacks fields that others have, so its row has to do without a score and
    // times.
    for (const char* field : {"score", "startAt", "endAt"})
        bare.erase(field);
    // The other session has a local ID that leads out of a folder and a score far beyond the range
    // of an integer.
    Wait(SampleData::Save(
        backend.address(), rogue, {SampleData::Session("../../escape", "laserDodge", 1e300, 0), bare}));
    EXPECT_EQ(Search("Search Sessions by IDs", "../../escape\n" + ReadMember<std::string>(bare, "localId")),
        "Fetched 2 rows.");
    Step(0.3f);
    EXPECT_EQ(Query("Copy Table"), "Copied 2 rows.");
    // The quote before the equals sign makes a spreadsheet take the cell as text. The tab and the
    // line break have become spaces, so the row keeps its five cells, and the missing date, score
    // and duration are left empty.
    EXPECT_THAT(ClipboardText(), HasSubstr("\n\t'=1+1 2 3\t" + rogue.id + "\t\t\n"));
    view().SetGameIdDropdown(GameId::LaserDodge);
    // Only the session with the huge score belongs to this game, so that score must not cost the
    // row.
    EXPECT_EQ(Query("Random Sessions"), "Fetched 1 rows.");

    // Somebody taps on all of that without a plan
    for (int i = 0; i < TestTapper::ActionCount(100); ++i) {
        // The taps are not checked one by one. What counts is that nothing breaks and that a
        // console loaded afterwards still answers.
        TestTapper::Act(input);
        WaitForWorkers();
    }
    Load("AdminScene");
    // Takes the entry about the environment, so that Query does not return it.
    Outcome();
    EXPECT_EQ(Query("Most Engaged Users"), "Fetched 15 rows.");
}

TEST_F(AdminConsole, SaysWhatIsMissingAndWhyARequestFailed) {
    Load("AdminScene");
    EXPECT_EQ(Query("Best Sessions"), "Please select the game to query.");
    // Spaces are trimmed, so this counts as no ID.
    view().inputUserId->SetText("  ");
    EXPECT_EQ(Query("User Sessions"), "Please input User ID.");
    // The query for sessions checks the ID before it touches a table, so none has been opened.
    EXPECT_FALSE(view().activeTable);
    EXPECT_EQ(Query("User Recording Stats"), "Please input User ID");
    // The query for stats opens its empty table first and only then checks the ID.
    EXPECT_EQ(view().activeTable, view().userRecordingStatsTableView);
    // A chosen game without setup recordings is turned away before any request is sent.
    view().SetGameIdDropdown(GameId::Placeholder);
    EXPECT_THAT(Query("Failed Setups"), StartsWith("Setup recordings are only supported in: $"));

    EXPECT_THAT(Query("Most Engaged Users"), StartsWith("Request failed: ")); // nobody is there
    TestServer refusing(
        [](const TestServer::Request&) { return TestServer::Answer(403, R"({"error":"unauthorized"})"); });
    GlobalConfig::staging().parseGraphQLEndpoint = refusing.address();
    // From here on requests go to the server that refuses them, and its reason has to reach the
    // log.
    model().isProductionEnvironment.Set(false);
    EXPECT_EQ(Outcome(), "Using Staging environment.");
    EXPECT_THAT(Query("Best Sessions"), HasSubstr("unauthorized"));
    world.TakeErrors();
}

TEST_F(AdminConsole, DoesWithoutWhatItsViewLacks) {
    AdminUISceneManager& manager = ActiveScene().Add<AdminUISceneManager>();
    // Neither call has anything to act on yet, and both must pass without harm.
    manager.SetInputUserId("ada"); // before there is a view
    manager.HandleSelectTopSessionsTableRow(0);
    // This view gets a single table and no buttons, inputs or popup. Its handlers are also called
    // while it is still being built.
    manager.adminViewTemplate = ViewTemplate<AdminUIView>({.name = "AdminUIView"}, [](AdminUIView& bare) {
        bare.OnTapGetBestGameSessionsButton();
        bare.OnChangeDateRangeDropdown(1);
        bare.topSessionsTableView = bare.object().Add<AdminTableView>();
    });
    Step(0.3f);
    EXPECT_EQ(Outcome(), "Using Production environment.");
    manager.SetInputUserId("ada");
    manager.SetInputGameId("reaction");
    EXPECT_EQ(model().inputGameId.value(), GameId::Reaction);
    view().OnTapSearchUsersByIds();
    view().OnTapCopyTable();
    view().OnTapGetUserRecordingStatsButton();
    // The three calls before this have no popup or table to work with, so they end without even a
    // log entry.
    EXPECT_EQ(model().messagePanelText.value(), "");
    // This query has its table, so it runs although the rest of the view is missing.
    view().OnTapGetBestGameSessionsButton();
    EXPECT_EQ(view().activeTable, view().topSessionsTableView);
    EXPECT_THAT(Outcome(), StartsWith("Request failed: ")); // nobody is there
    world.TakeErrors();
}

TEST_F(AdminConsole, LetsNoRecordingLeadToAFileOfThisMachine) {
    // Only the local ID, the address and the duration matter here. The other fields are there to
    // make the answer complete.
    const auto recording = [](const std::string& localId, const std::string& url, double duration) {
        return Json {{"__typename", "SetupRecordingData"}, {"userId", "eve"}, {"localId", localId},
            {"gameId", "reaction"}, {"gameName", ""}, {"startAt", 1000}, {"duration", duration},
            {"endCause", ""}, {"appVersion", ""}, {"downloadUrl", url}};
    };
    TestVideo::Write(world, world.dataFolder.path() / "video.mp4", 1);
    // Answers every path with the video, so the recordings that point here can be played.
    TestServer files([video = ReadFile(world.dataFolder.path() / "video.mp4")](
                         const TestServer::Request&) { return TestServer::Answer(200, video); });
    // The first recording names a real video file on this machine, which would play if it were
    // opened. The other two have playable videos but local IDs that make bad file names, one
    // leading out of the folder and one beginning with a dot.
    const Json recordings = {recording("local", world.dataFolder.path() / "video.mp4", 12.9),
        recording("../escape", files.address(), 1e300), recording(".hidden", files.address(), 1)};
    // The query comes as a POST. Everything else that is asked of this server, such as a
    // thumbnail, is not found.
    TestServer server([&](const TestServer::Request& request) {
        return request.method == "POST"
            ? TestServer::Answer(200, WriteJson({{"data", {{"getFailedToSetupRecordings", recordings}}}}))
            : TestServer::Answer(404, "");
    });
    UseBackend(server.address());
    LogInAs("ada");
    Load("AdminScene");
    Outcome();

    EXPECT_EQ(Query("Failed Setups"), "Fetched 3 rows.");
    // The duration of 12.9 seconds is cut to 12, not rounded to 13.
    EXPECT_EQ(model().topSessionsTableSource[0]->durationInSeconds(), 12);
    Click(*Row(0).FindNamed("Show video"));
    // The file is there, but a path on this machine counts as no video.
    EXPECT_EQ(Outcome(), "The video local doesn't exist.");
    for (const std::size_t row : {1, 2}) {
        PlayVideoOfRow(row, *view().videoSingleView);
        // Playing needs only the address, while saving needs a file name made from the local ID,
        // and these IDs are refused.
        EXPECT_EQ(Query("Download"), "Unable to download video.");
    }
    EXPECT_TRUE(std::filesystem::is_empty(workingDirectory.path()));
    // Such IDs must not get into the paths of requests either.
    for (const TestServer::Request& request : server.TakeRequests())
        EXPECT_THAT(request.path, Not(testing::ContainsRegex("escape|hidden")));
    world.TakeErrors();
}

TEST_F(AdminConsole, AsksForWhatItHasAnnouncedAndShowsAVideoForEachAnswer) {
    const std::string login = R"({"data":{"logInWith":{"__typename":"LogInWithPayload","viewer":{"__typename":
        "Viewer","sessionToken":"token","user":{"__typename":"User","id":"u","objectId":"ada","username":"ada",
        "createdAt":"2024-05-01T10:00:00.000Z"}}}}})";
    const std::string users =
        R"({"data":{"getEngagedUsers":[{"__typename":"UserRecordingStats","userId":"eve",
        "gameId":"reaction","numberOfRecordings":3,"numberOfRecordedDays":1}]}})";
    // Of these sessions one has a web address, one has no address, and one names a file on this
    // machine.
    const std::string sessions = R"({"data":{"callCloudCode":{"result":[
        {"localId":"a","downloadUrl":"http://127.0.0.1:9/a"},{"localId":"b"},
        {"localId":"c","downloadUrl":"/etc/hostname"}]}}})";
    // Picks the answer by the name of the operation in the request's body, so the order of the
    // requests does not matter.
    TestServer server([&](const TestServer::Request& request) {
        for (const auto& [operation, answer] :
            {std::pair("logInWith", login), {"getEngagedUsers", users}, {"GetUserRandomSessions", sessions}})
            if (request.body.find(operation) != std::string::npos)
                return TestServer::Answer(200, answer);
        return TestServer::Answer(404, "");
    });
    UseBackend(server.address());
    Load("AdminScene");
    Outcome();

    view().SetGameIdDropdown(GameId::Reaction);
    Click("Most Engaged Users");
    // The query has read its inputs at the click and is now waiting for the login. The new choice
    // must not change what it asks for.
    view().SetGameIdDropdown(GameId::LaserDodge); // while it logs in
    EXPECT_EQ(Outcome(), "Fetched 1 rows.");
    // The last request is the query itself, and it still names the game chosen at the click.
    EXPECT_THAT(server.TakeRequests().back().body, HasSubstr(R"("gameId":"reaction")"));

    Click(*Row(0).FindNamed("Show video"));
    const auto& videos = view().videoGridView->sessionVideoViewModels;
    // A session without a usable address still gets its place in the grid, so all three are
    // expected.
    EXPECT_TRUE(world.StepUntil([&] { return videos.value().size() == 3; }));
    for (const auto& [index, url] :
        {std::pair(0, "http://127.0.0.1:9/a"), {1, ""}, {2, ""}}) // no file of ours
        EXPECT_EQ(videos.value()[std::size_t(index)]->videoUrl, url);
    world.TakeErrors();
}

TEST_F(AdminConsole, LoadsOnlyTheThumbnailsThatAreSeen) {
    TestServer server([](const TestServer::Request&) { return TestServer::Answer(404, ""); });
    UseBackend(server.address());
    Load("AdminScene");
    // The rows go straight into the model, since only their display is tested here.
    for (int number = 0; number < 1000; ++number)
        model().topSessionsTableSource.push_back(std::make_shared<SessionTableRow>(
            IAdminUISessionTableRow {.localId = fmt::format("s{}", number)}));
    view().SetActiveTableView(view().topSessionsTableView, true);
    TableView& table = *view().topSessionsTableView->table;
    view().topSessionsTableView->UpdateContent();
    // Scrolls in steps of a fiftieth of a second, too short a stay for the rows on the way to ask
    // for thumbnails.
    for (int tenth = 0; tenth <= 5; ++tenth) { // past the first half
        table.list->content->SetAnchoredPosition({0, table.list->content->size().y * float(tenth) / 10});
        world.Step(0.02f);
    }
    // Now the list rests half way down, so the rows seen begin at about number 500.
    Step(0.3f);

    const std::size_t shown = table.object().FindAllInChildren<SessionThumbnailCell>().size();
    std::vector<std::string> paths;
    // The result is not checked here, because the expectation on the number of paths below fails
    // if requests are missing.
    world.StepUntil([&] {
        for (const TestServer::Request& request : server.TakeRequests())
            paths.push_back(request.path);
        return paths.size() >= shown;
    });
    // Cells exist only for the rows in view, far fewer than the 1000 rows of the table.
    EXPECT_LT(shown, 30u);
    // One request per cell, all for rows 500 to 529. A thumbnail of a row passed on the way would
    // break both conditions.
    EXPECT_THAT(paths, testing::AllOf(SizeIs(shown), Each(testing::ContainsRegex("_s5[0-2][0-9]_720p.jpg"))));
}

TEST_F(AdminConsole, HasRoomForTheIdOfEveryGame) {
    TestServer server([](const TestServer::Request&) { return TestServer::Answer(404, ""); });
    UseBackend(server.address());
    Load("AdminScene");
    model().topSessionsTableSource = {std::make_shared<SessionTableRow>(IAdminUISessionTableRow())};
    view().SetActiveTableView(view().topSessionsTableView, true);
    view().topSessionsTableView->UpdateContent();
    Step(0.3f);
    Label& cell = *Row(0).FindNamed("Game ID")->FindInChildren<Label>();
    for (int number = 0; number < gameIdCount; ++number) {
        cell.SetText(std::string(GameIdMethods::StringValue(GameId(number))));
        // With a limit this wide the text does not wrap, so this is the width of the ID on one
        // line.
        EXPECT_LE(cell.PreferredSize(1e6f).x, cell.rectangle().size().x) << cell.text();
    }
}

TEST_F(AdminConsole, LiesUnderACoverIfThereIsAPassword) {
    AdminSettings::Current().adminPasswordDigest = ChecksumOf("sesame");
    // The digest may be given in capitals, so the comparison must not depend on the case of its
    // digits.
    for (char& digit : AdminSettings::Current().adminPasswordDigest)
        digit = char(std::toupper(digit));
    Load("AdminScene");
    // Without the cover this click would open a table even with no user ID, so an empty
    // activeTable shows that it did not get through.
    Click("User Recording Stats");
    EXPECT_FALSE(view().activeTable);
    Click("Password");
    // The first password differs only in case and has to leave the cover in place. The field is
    // clicked just once, so it must also be ready for the second.
    for (const char* password : {"Sesame", "sesame"}) {
        ASSERT_TRUE(FindAny<PasswordProtectView>());
        input.Type(password);
        Press(Key::Return);
    }
    EXPECT_FALSE(FindAny<PasswordProtectView>());
}
