#pragma once
#include "engine/objects/component.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::UI {

// Darkens a button that is not ready. It can still be pressed: its listener tells the player what is missing.
void LookReady(const Component& button, bool ready);
bool LooksReady(const SceneObject& button);

// Makes a button golden, so that Enter presses it, or teal. Its template extends "ui/kit/gold_button".
void LookGolden(const Component& button, bool golden);

struct ReadySlab final : Component {  // added to a button that was darkened; holds its usual slab while it is dark
  Ref<Sprite> Slab;
};

}  // namespace Vantor::UI
