#pragma once

#include <string>

class CvDetectionManager;

// For a manager that has not started, and whose provider type is VideoUrl. The debug menu can turn the
// video's frames.
void PlayVideoInsteadOfCamera(CvDetectionManager& detection, const std::string& url);
