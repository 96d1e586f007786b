#pragma once

#include "engine/scene/Ref.h"

class AudioSourceManager;
class Camera;
class Canvas;
class CvDetectionManager;
class MetricsTracker;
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
    Ref<MetricsTracker> metricsTracker;
    Ref<AudioSourceManager> audioSourceManager;
    Ref<ThumbnailCapturer> thumbnailCapturer;
    Ref<SceneRecordingManager> recordingManager; // may be missing
};

StageEquipment AddStageEquipment(SceneObject& parent, int numberOfPlayers);
