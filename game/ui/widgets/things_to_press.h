#pragma once
#include <optional>
#include <vector>

#include "engine/math/rect.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// What can be pressed on a screen, and what lies beside what. All places are in pixels.

engine::Rect PlaceOf(const SceneObject& thing);
bool Fills(const SceneObject& thing, const SceneObject& screen);
bool IsInSight(const SceneObject& thing);  // whether a tap on its middle would reach it
bool IsGolden(const SceneObject& thing);
bool TakesPresses(const SceneObject& thing);  // true also while it is covered, or the whole screen waits
bool CanBeFramed(const SceneObject& thing, const SceneObject& screen);

std::vector<SceneObject*> FindThingsToPress(const SceneObject& screen);  // also what is covered or scrolled away
// Where the frame of the keys begins: on the golden button, or else on what lies nearest to the place. Without a place,
// where a player begins to read. Null if nothing in sight can be pressed.
SceneObject* FindStart(const SceneObject& screen, std::optional<Vec2> place);
SceneObject* FindNext(const SceneObject& screen, const SceneObject& from, Vec2 way);  // null: nothing lies that way

}  // namespace Vantor::UI
