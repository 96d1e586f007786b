/*
 * Plays the survey through against a backend of its own: too early after one day, put off when a
 * game is opened, shown once after a second day, and presented again by hand. The helpers create
 * sessions on chosen days, wait for the log line that tells of the statistics, answer the
 * questions by tapping, and read back what the backend has stored. The steps build on each other,
 * as the user, the sessions and the stored flag carry over from one to the next.
 */
#include "home/flows/SatisfactionSurveyFlow.h"

#include "backend/OwnBackend.h"
#include "backend/ParseCurrentUser.h"
#include "backend/ParseGraphQLManager.h"
#include "backend/generated/CreateGameSession.h"
#include "engine/net/Http.h"
#include "engine/ui/interaction/Selection.h"
#include "foundation/configuration/Utils.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"
#include "home/survey/SurveyManager.h"
#include "home/testing/HomeSceneTest.h"

using testing::Contains;
using testing::HasSubstr;

class SatisfactionSurvey : public HomeSceneTest {
protected:
    static ParseGraphQLManager& client() { return ParseGraphQLManager::instance(); }
    static Ref<SurveyManager> survey() { return ActiveScene().FindInChildren<SurveyManager>(); }

    // Start and end are the same moment, as only the day matters: 0 and 1 days ago make two
    // recorded days.
    void Play(const std::string& localId, int daysAgo) {
        const DateTime start = DateTime::UtcNow() - std::chrono::days(daysAgo);
        Wait(First(client().CreateSession(localId, "reaction", start, start, false, 1))).ThrowIfErrors();
    }

    void WaitForStatistics() {
        // The line is logged before the survey is decided on, so it comes whether or not the
        // survey follows. The flag lives in the lambda and keeps its value from one step to the
        // next.
        EXPECT_TRUE(world.StepUntil([&, hasCome = false]() mutable {
            for (const std::string& line : world.TakeLines())
                hasCome |= line.starts_with("Registration days = ");
            return hasCome;
        }));
    }

    // What the backend has for the user, once it has that text.
    std::string Stored(const std::string& path, std::string_view awaited) {
        const HttpRequest request {.address = GlobalConfig::instance().parseEndpoint + path,
            .headers = {{"X-Parse-Application-Id", GlobalConfig::instance().parseApplicationId},
                {"X-Parse-Session-Token", client().currentUser().value()->sessionToken}}};
        std::string body;
        // The survey's updates aren't waited for, so this asks again until the text is there.
        // After 1000 tries it returns the last answer, and the caller's expectation fails with it.
        for (int tries = 0; tries < 1000 && body.find(awaited) == body.npos; ++tries)
            body = Wait(SendHttp(request)).body;
        return body;
    }

    // Taps the named objects in order, then types into the field for the e-mail address and leaves
    // that question. The names must therefore lead up to the last question.
    void Answer(std::initializer_list<const char*> names, const std::string& email) {
        Step(0.6f);
        for (const char* name : names)
            input.Tap(*survey()->object().FindNamed(name));
        input.Tap(*survey()->object().FindNamed("Answer"));
        input.Type(email);
        input.Tap(*survey()->object().FindNamed("Skip"));
        Step(2.5f);
    }
};

TEST_F(SatisfactionSurvey, ComesOnceAfterASecondDayAndItsAnswersArrive) {
    const OwnBackend backend({}, "somebody else"); // is of the staff
    UseBackend(backend.address());
    Utils::build().isEditor = true; // logs all lines
    Wait(WaitForBackend(backend.address()));
    Register();
    Play("first", 0);
    Open();
    WaitForStatistics();
    // All sessions so far are from today, which makes one recorded day.
    EXPECT_FALSE(survey());

    Play("second", 1);
    manager().OpenVqmSurveyIfNeeded();
    // Opening the game disables the manager while the request is under way. With two recorded days
    // the survey would be due, but the player is no longer there.
    Forget(manager().OpenGameTileDetailsView(home().tiles[0])); // before the answer is there
    WaitForStatistics();
    EXPECT_FALSE(PlayerPrefsStore::hasShownVqmSurvey.value());
    Step(0.5f);

    // The flag was left unset, so entering the home scene again brings the survey after all.
    Open();
    ASSERT_TRUE(world.StepUntil([] { return bool(survey()); }));
    EXPECT_TRUE(PlayerPrefsStore::hasShownVqmSurvey.value());
    // After "4" the question about problems is left out, so "Next" leads straight to the wishes.
    // As 4 is above 3, the log has to say True.
    Answer({"Start", "4", "Next", "games", "Next"}, "ada@example.com");
    EXPECT_THAT(world.TakeLines(), Contains(HasSubstr("shouldRequestStoreReview: True")));
    EXPECT_EQ(SelectedObject()->name, "Reaction");
    const Json saved = ParseJson(Stored("/classes/Survey", "answers"))["results"].at(0)["answers"];
    EXPECT_EQ(saved["vqm_satisfaction_level"], "4");
    EXPECT_EQ(saved["vqm_wishes"], Json::array({"games"}));
    EXPECT_THAT(Stored("/users/me", "contactEmail"), HasSubstr("ada@example.com"));

    // Presented directly, the survey comes in spite of the stored flag.
    manager().PresentVqmSurvey();
    // "3" is not above neutral, so the log says False. The invalid address must neither replace
    // the stored one nor be reported, which leaves a single registration.
    Answer({"Start", "3", "Next", "Skip"}, "no-address");
    EXPECT_THAT(world.TakeLines(), Contains(HasSubstr("shouldRequestStoreReview: False")));
    EXPECT_EQ(client().currentUser().value()->contactEmail, "ada@example.com");
    EXPECT_THAT(Reported("email_registration"), testing::SizeIs(1));
}
