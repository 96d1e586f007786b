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

// All of a game's stage but its core, for games that have another one.
struct StageEquipment {
    Ref<Camera> camera;
    Ref<Canvas> videoInputCanvas;
    Ref<UIRectangle> videoFrameTransform; // where the camera's picture is seen
    Ref<UIImage> videoBackground;         // shows it
    Ref<CvDetectionManager> detectionManager;
    Ref<MetricsTracker> metricsTracker;
    Ref<AudioSourceManager> audioSourceManager;
    Ref<ThumbnailCapturer> thumbnailCapturer;
    Ref<SceneRecordingManager> recordingManager;
};

StageEquipment AddStageEquipment(SceneObject& parent, int numberOfPlayers);
