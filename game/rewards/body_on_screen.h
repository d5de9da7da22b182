#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Rewards {

// Adds a copy of the body below a BodyView, `height` canvas units tall but no wider than a phone, centred on `place`.
// The feet stay above those of a body of height `lowest`. The copy is animated during a pause, too.
SceneObject& PutOnScreen(const SceneObject& body, SceneObject& place, float height, float lowest = 1000);
float HeightOf(const SceneObject& body);  // metres

}  // namespace Vantor::Rewards
