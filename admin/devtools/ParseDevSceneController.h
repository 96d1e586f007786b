#pragma once

#include "home/DevScene.h"
#include "media/recording/SceneRecorder.h"
#include "media/sharing/Album.h"

class Label;
class LogPanel;
class ParseDevUICameraPreview;
class ParseDevUIVideoPlayer;
class PoseDetectionConfig;

// The buttons of the developer scene. Each handler returns at once, and tells what came of it by appending
// lines to the message text. Their tasks come back to the main thread before they write, so the text needs no
// lock.
class ParseDevSceneController : public DevScene {
public:
    // Set by the scene
    Ref<LogPanel> messagePanel;
    Ref<Label> toggleRecordingButtonText;
    Ref<SceneObject> gameDataStoreEditor;
    Ref<SceneObject> cameraPreview;
    Ref<ParseDevUICameraPreview> cameraPreviewScript;
    Ref<SceneObject> videoPlayer;
    Ref<ParseDevUIVideoPlayer> videoPlayerScript;
    std::string activityId = "orderedReaction";
    SceneRecorder::Quality recordingQuality = SceneRecorder::Quality::p720;
    std::shared_ptr<PoseDetectionConfig> poseDetectionConfig;

    std::string messagePanelText;
    bool isRecording = false;
    std::optional<std::filesystem::path> lastRecordedVideoPath; // or the last one that was played
    std::optional<std::string> lastSessionId;

    // --- The backend
    void LoginAnonymouslyButtonPressed() { Forget(LogIn()); }
    void LogoutButtonPressed() { Forget(LogOut()); }
    void CreateSessionButtonDidPressed() { Forget(CreateSession()); }
    void GetPersonalBestButtonDidPressed() { Forget(GetPersonalBest()); }
    void UploadFileButtonPressed() { Forget(PickAndUploadFile()); }
    void ViewSessionPressed() { onViewSessionPressed.Publish(); }
    void FetchRemoteConfig();
    void SendBranchConversionEvents();

    // --- Recordings and their files
    void ToggleRecordingButtonPressed() { Forget(ToggleRecording()); }
    void GetSessionVideoButtonPressed() { Forget(PlaySessionVideo()); }
    void ExportLastRecordedVideoButtonPressed();
    void ExportLastRecordedVideoThumbnailButtonPressed() { Forget(ExportThumbnail()); }
    void DownloadScreenshotButtonPressed() { Forget(TakeScreenshotAndSave()); }
    void TriggerUploadManagerButtonPressed();
    void ListLocalDirectoryFilesButtonPressed();
    void ClearCacheDirectoryFilesButtonPressed();

    // --- What the device keeps
    void ClearPlayerPrefsButtonPressed();
    void GameDataStoreEditorButtonPressed();
    void GetSessionVideoThumbnailButtonPressed(); // logs the GameDataStore, whatever its name says
    void NewUserSeed();
    void ClearAddressableCaches() { Forget(ClearDownloadedGames()); }
    void CheckAvailableSpace();

    // --- Speed and quality
    void GetPoseDetectionFPS() { Forget(MeasurePoseDetection()); }
    void GetCurrentPoseDetectionConfig();
    void SwitchPoseDetectionModel();
    void GetQualityLevel();
    void DecreaseQualityLevel() { ChangeQualityLevel("Decreased", -1); }
    void IncreaseQualityLevel() { ChangeQualityLevel("Increased", 1); }

    // --- Other trials
    void ThrowExceptionButtonPressed();
    void CrashDeliberatelyButtonPressed();
    void TriggerVqmSurvey() { onTriggerVqmSurvey.Publish(); }
    void OpenZedudeJumpTestbed() { onZedudeJumpTestbedPressed.Publish(); }

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Append(const std::string& line); // and a line break
    void AppendAndLog(const std::string& line);
    void AppendFailure(const std::string& beginning, const std::exception& error);
    void AppendBackendFailure(const std::string& firstLine, const std::exception& error);

    Task<void> LogIn();
    Task<void> LogOut();
    Task<void> CreateSession();
    Task<void> GetPersonalBest();
    Task<void> PickAndUploadFile();

    Task<void> ToggleRecording();
    bool HasCameraPreview() const; // says so if not
    Task<void> StartRecording();
    Task<void> StopRecording();
    Task<void> PlaySessionVideo();
    Task<void> ExportThumbnail();
    Task<void> TakeScreenshotAndSave();
    Task<void> SaveToGallery(
        std::filesystem::path file, Album::Kind kind, std::filesystem::path name, std::string what);

    Task<void> ClearDownloadedGames();
    Task<void> MeasurePoseDetection();
    void ChangeQualityLevel(const char* verb, int step);

    std::shared_ptr<SceneRecorder> sceneRecorder_;
    std::size_t shownLength_ = 0; // of the message text, which only grows
    bool isToggling_ = false;
    bool isPicking_ = false;
};
