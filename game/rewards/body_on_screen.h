#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Rewards {

// Stands a copy of a body below a BodyView, so many canvas units high but no wider than a phone, with its middle in the
// middle. The feet of a tall one stand no lower than those of one of `lowest`. It moves also in a pause.
SceneObject& PutOnScreen(const SceneObject& body, SceneObject& place, float height, float lowest = 1000);
float HeightOf(const SceneObject& body);  // metres

}  // namespace Vantor::Rewards
