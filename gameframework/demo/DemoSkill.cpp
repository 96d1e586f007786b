/*
 * Keeps the shared skill among the current World's services.
 */
#include "gameframework/demo/DemoSkill.h"

#include "engine/core/World.h"

DemoSkill& DemoSkill::Shared() { return World::Current().services.Get<DemoSkill>(); }
