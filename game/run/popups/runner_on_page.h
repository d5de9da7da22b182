#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// Puts a new body of the chosen runner in the place of the stage's first child, a sample body. It stands idly, also
// during a pause.
SceneObject& ShowChosenRunner(SceneObject& stage);

}  // namespace Vantor::UI
