#pragma once

#include "engine/async/Event.h"
#include "engine/scene/Template.h"

class Camera;
class Canvas;
class CvDetectionManager;
class PoseDetection;
class PoseFollower;
class RenderTarget;
class UIImage;
class UIRectangle;

// For games that play without sessions, and so without the core: shows the camera's picture, passes the poses
// on, and makes the players' bodies.
class ARInputConfig : public Component {
public:
    Event<PoseDetection> didCapturePose;

    void ResetInput(); // begins to take pictures and poses
    void SetNumPlayers(int numPlayers);
    void CreatePlayer(); // one for each, in place of all that there are
    void TurnOffPreviewVideo();
    void UpdateRenderingMode();
    void SetupForLandscapeOrPortrait();

    // Set by the scene
    Template<PoseFollower> playerTemplate;
    Ref<CvDetectionManager> detectionManager;
    Ref<UIImage> videoBackground;
    Ref<UIRectangle> videoInputRectTransform; // where the camera's picture is seen
    Ref<Canvas> videoInputCanvas;
    Ref<Camera> mainCamera;
    bool usePortraitMode = false;
    bool enableLetterBox = true; // the camera draws into `renderTexture`, which this canvas shows
    Ref<Canvas> videoDisplayCanvas;
    std::shared_ptr<RenderTarget> renderTexture;

protected:
    void OnStart() override;

private:
    bool IsComplete() const;

    Lifetime detection_;
};
