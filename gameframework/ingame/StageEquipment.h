#pragma once

#include "engine/scene/Ref.h"

class AudioSourceManager;
class Camera;
class Canvas;
class CvDetectionManager;
class MetricsTracker;
class PlayerSize;
class SceneObject;
class SceneRecordingManager;
class ThumbnailCapturer;
class UIImage;
class UIRectangle;

// What the core of a camera game works with.
struct StageEquipment {
    Ref<Camera> camera;
    Ref<Canvas> videoInputCanvas;
    Ref<UIRectangle> videoFrameTransform; // where the camera's picture is seen
    Ref<UIImage> videoBackground;         // shows it; may be missing
    Ref<CvDetectionManager> detectionManager;
    Ref<PlayerSize> playerSize; // may be missing
    Ref<MetricsTracker> metricsTracker;
    Ref<AudioSourceManager> audioSourceManager;
    Ref<ThumbnailCapturer> thumbnailCapturer;
    Ref<SceneRecordingManager> recordingManager; // may be missing

    // How large that player looks, to an adult at the usual distance. 1 while it is not known.
    float SizeOf(int playerIndex) const;
};

StageEquipment AddStageEquipment(SceneObject& parent, int numberOfPlayers);
