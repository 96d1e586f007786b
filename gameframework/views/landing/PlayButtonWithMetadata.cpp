/*
 * Sets the score text on a play button and hides the label when the text is empty.
 */
#include "gameframework/views/landing/PlayButtonWithMetadata.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

void PlayButtonWithMetadata::UpdateButtonMetadata(const std::string& highScoreLabelString) {
    highScoreLabel->SetText(highScoreLabelString);
    highScoreLabel->object().SetActive(!highScoreLabelString.empty());
}
