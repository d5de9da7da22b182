#pragma once
#include <optional>
#include <vector>

#include "engine/math/rect.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace engine {
class ScrollView;
}

namespace Vantor::UI {

// What can be pressed on a screen, and what lies beside what: ChoosingFrame leads its frame over these things. All
// places are in pixels.

// Also finds what is covered or scrolled out of sight. Buttons that fill the screen only stand for a touch beside the
// others, and are left out.
std::vector<SceneObject*> FindThingsToPress(const SceneObject& screen);
std::vector<SceneObject*> FindThingsInSight(const SceneObject& screen);

bool IsInSight(const SceneObject& thing);  // whether a tap on its middle would reach it
bool IsCutOff(const SceneObject& thing);  // whether its upper or lower edge is covered or scrolled out of sight
bool CanBeFramed(const SceneObject& thing);  // whether it is in sight, and for presses
bool IsGolden(const SceneObject& thing);  // whether Enter presses it while nothing else is framed
bool CanBeUndone(const SceneObject& thing);  // false for what costs something, too
// Whether a press does what cannot be undone. A press on a price that the player cannot pay only says what is missing.
bool IsFinal(const SceneObject& thing);
bool Fills(const SceneObject& thing, const SceneObject& screen);

engine::Rect PlaceOf(const SceneObject& thing);
bool LieBeside(const engine::Rect& a, const engine::Rect& b);  // at one height: by at least a third of the lower one

// A ware's card says what the ware is, and down leads to the price. The frame begins there, not on the price or a small
// "i". Other things stay as they are.
SceneObject* CardInPlaceOf(SceneObject* thing);

// These return null if nothing is found. Things that can be undone come first, then buttons that look ready.
SceneObject* FindNearest(const SceneObject& screen, Vec2 place);
SceneObject* FindFirst(const SceneObject& screen);  // where a player begins to read
// The first thing to which an open tab leads, also out of sight in the page's list; null for anything but an open tab.
SceneObject* FindFirstBehindTab(const SceneObject& screen, const SceneObject& tab);
SceneObject* FindNext(const SceneObject& screen, const SceneObject& from, Vec2 way);
// The same for the direction back to the previous thing, from which the frame has come. `next`: what FindNext returns.
SceneObject* FindOnWayBack(const SceneObject& from, SceneObject* next, SceneObject& previous);
// A row above the framed thing, or its own, that the list's upper edge cuts, if there is one.
std::optional<engine::Rect> FindRowOnUpperEdge(const engine::ScrollView& list, const SceneObject& framed);
// The page's list if more of it lies out of sight in that direction.
engine::ScrollView* FindListThatGoesOn(const SceneObject& screen, Vec2 way);
// The same list, but only while nothing in sight there can be framed.
engine::ScrollView* FindTextThatGoesOn(const SceneObject& screen, Vec2 way);

}  // namespace Vantor::UI
