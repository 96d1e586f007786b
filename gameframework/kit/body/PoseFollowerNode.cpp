/*
 * Looks up the label on start; customLabelKey() needs it.
 */
#include "gameframework/kit/body/PoseFollowerNode.h"

#include "engine/scene/SceneObject.h"

void PoseFollowerNode::OnStart() { customLabel = object().Find<CustomLabel>(); }
