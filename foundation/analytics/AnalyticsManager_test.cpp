#include "foundation/analytics/AnalyticsManager.h"

#include "engine/testing/TestWorld.h"
#include "foundation/analytics/AppEvents.h"
#include "foundation/analytics/ContentEvents.h"
#include "foundation/analytics/GameEvents.h"
#include "foundation/analytics/HomeEvents.h"
#include "foundation/analytics/PartyEvents.h"
#include "foundation/analytics/PongEvents.h"
#include "foundation/analytics/RecordingEvents.h"
#include "foundation/catalogue/ActivityBase.h"
#include "foundation/session/Session.h"
#include "foundation/settings/PlayerPrefsStore.h"
#include "foundation/testing/TestReports.h"

// Without what the build adds to all of them.
static std::string Properties(const std::string& eventName) {
    Json properties = Reported(eventName).back();
    properties.erase("build_time");
    properties.erase("android_version_number");
    return WriteJson(properties);
}

TEST(AnalyticsManager, SendsValuesUnderTheirKeysAndWhatGamesBring) {
    TestWorld world;
    ActivityBase game;
    game.name = "Box";
    const std::string ofGame =
        R"("original_game_id":"crossTraining","game_id":"crossTraining","game_name":"Box")";

    Analytics::VisitSettings();
    EXPECT_EQ(Properties("visit_settings"), "{}");
    Analytics::VisitGameVideo(game, true, Analytics::VisitGameVideoFrom::GameSummary);
    EXPECT_EQ(
        Properties("view_game_video"), "{" + ofGame + R"(,"is_personal_best":true,"from":"GameSummary"})");
    Analytics::TrackCompleteSurvey("fun", GameId::ConeKnockout);
    EXPECT_EQ(Properties("complete_survey"), R"({"survey_id":"fun","game_id":"coneKnockoutV2"})");
    Analytics::TrackCompleteSurvey("fun", std::nullopt);
    EXPECT_EQ(Properties("complete_survey"), R"({"survey_id":"fun"})");
    Analytics::TrackPhotonConnection(&game, nullptr, {{"game_id", "other"}, {"ping", 20}});
    EXPECT_EQ(Properties("photon_connection"),
        R"({"original_game_id":"crossTraining","game_id":"other","game_name":"Box","ping":20})");

    Analytics::TrackSceneDownloadFailed({.key = "farm", .exception = "offline"});
    EXPECT_EQ(Properties("addressable_scene_download_failed"),
        R"({"key":"farm","is_auto_retry":false,"exception":"offline"})");
    Analytics::TrackDeviceThermalStateChange({}, ThermalState::Severe, true);
    EXPECT_EQ(Properties("thermal_state_change"), R"({"to":"Severe","is_save_mode":true})");
    Analytics::TrackDeviceThermalStateChange(ThermalState::Severe, ThermalState::Light, false);
    EXPECT_EQ(Properties("thermal_state_change"),
        R"({"to":"Light","is_save_mode":false,"from":"Severe","delta":"-2"})");
    Analytics::TrackVidirIrorStartGame(VidirIrorGameMode::PlayerVsComputer);
    EXPECT_EQ(Properties("vidir_iror_start_game"),
        R"({"vidir_iror_game_mode":"online_auto_match","vidir_iror_game_sub_mode":"vs_computer"})");
    Analytics::TrackCollageExportSharePressed("shared", std::nullopt);
    EXPECT_EQ(Properties("party_share_collage_export"),
        R"({"sharedSuccessfully":"shared","shareTarget":"unknown"})");
    Analytics::TrackAnswerSurveyQuestion("why", 5);
    EXPECT_EQ(Properties("answer_survey_question"), R"({"question_id":"why"})");
    EXPECT_EQ(world.TakeErrors().size(), 1u);
}

TEST(AnalyticsManager, TellsTheOtherServicesInTexts) {
    TestWorld world;
    AnalyticsManager::shared().TrackEvent(
        "jump", {{"height", 1.5}, {"count", 10}, {"isFar", true}, {"by", nullptr}, {"tags", {"a", "b"}}});
    EXPECT_EQ(WriteJson(ServiceFile("messages").Read().back()),
        R"({"event":"jump","properties":)"
        R"({"height":"1.5","count":"10","isFar":"True","by":"null","tags":"[\"a\",\"b\"]"}})");

    ActivityBase game;
    const Session session(GameId::CrossTraining, DateTime::UtcNow(), true);
    Analytics::EndRecordingGame(game, &session, true, 12, false);
    Analytics::EndRecordingGame(game, nullptr, true, 12, false);
    EXPECT_EQ(Reported("end_recording")[0]["has_video"], true);
    EXPECT_EQ(Reported("end_recording")[1]["has_video"], false);
    EXPECT_EQ(Reported("end_recording")[1]["network_status"], "ReachableViaLocalAreaNetwork");
    const std::vector<Json> milestones = ServiceFile("deep-links").Read();
    ASSERT_EQ(milestones.size(), 1u); // the first game only
    EXPECT_EQ(WriteJson(milestones[0]), R"({"event":"FIRST_ACTIVITY","data":{}})");
}

TEST(AnalyticsManager, KnowsTheUserFromTheLoginToTheLogout) {
    TestWorld world;
    AnalyticsManager& analytics = AnalyticsManager::shared();
    analytics.CreateAccount("");
    EXPECT_EQ(world.TakeErrors().size(), 1u);
    PlayerPrefsStore::SetSelectedLocale("zh-Hans");
    analytics.LogIn("anna");
    Analytics::VisitSettings();
    EXPECT_EQ(Properties("visit_settings"),
        R"({"user_id":"anna","save_video":true,"selected-locale":"zh-Hans","$braze_external_id":"anna",)"
        R"("external_id":"anna"})");
    analytics.Logout();
    Analytics::VisitSettings();
    EXPECT_EQ(Properties("visit_settings"), "{}");
}
