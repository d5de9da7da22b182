/*
 * Lays out and draws the canvases, and turns touch samples into presses, drags and clicks on scene
 * objects. Each finger has a record that keeps, from press to lift, the objects that receive its
 * events. Touched searches the nodes of the canvas trees from the top down, so it relies on the
 * order that LayOut has sorted. Handlers and listeners may throw, destroy objects or enable
 * canvases, which is why calls are guarded, objects are held by Ref and some loops run by index.
 */
#include "engine/ui/interface.h"

#include <algorithm>

#include "engine/input/touchscreen.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvas_tree.h"
#include "engine/ui/clip_area.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slab.h"

namespace engine {

namespace {

constexpr float LeastTouchSize = 120;  // canvas units
constexpr float DragDistance = 24;  // canvas units that a finger moves before it drags

// Calls every component of the object that implements Handler. An exception in one is logged, so that the others still
// hear of it.
template <class Handler>
void Send(const Ref<SceneObject>& object, void (Handler::*call)(const PointerEvent&), const PointerEvent& event) {
  if (!object || !object->ActiveInScene()) return;
  // A copy, so that a handler may add or remove components while the loop runs. Object and
  // component are tested anew at each turn, since an earlier handler may have destroyed them.
  const std::vector<Component*> components = object->Components();
  for (Component* component : components) {
    if (!object) return;
    auto* handler = component->Destroyed() || !component->Enabled() ? nullptr : As<Handler>(*component);
    if (!handler) continue;
    try {
      (handler->*call)(event);
    } catch (...) {
      LogException(std::current_exception(), object ? object->Name() : "", object.Get());
    }
  }
}

// Logs an exception in a layout group, a graphic or a listener of Clicked, so that the others still get their turn.
template <class F>
void Guard(const Object& where, F work) {
  try {
    work();
  } catch (...) {
    LogException(std::current_exception(), where.Name(), &where);
  }
}

// Starts at the object itself and climbs, so that a touch on a label inside a button reaches the
// button. Null gives null.
template <class Handler>
SceneObject* Listener(SceneObject* object) {
  for (; object; object = object->Parent()) {
    if (object->Find<Handler>()) return object;
  }
  return nullptr;
}

bool Listens(const SceneObject& object) {
  return object.Find<IPointerDownHandler>() || object.Find<IPointerClickHandler>() || object.Find<IDragHandler>();
}

// Whether a finger at this point can touch the object: it may be clipped there, or lie in a group that lets touches
// pass through.
bool Open(const SceneObject& object, Vec2 point) {
  // One closed ancestor is enough. A group with alpha 0 lets touches through even if it is set to
  // block them.
  for (const SceneObject* o = &object; o; o = o->Parent()) {
    const auto* group = o->Find<CanvasGroup>();
    if (group && group->Enabled() && (!group->BlocksTouches() || group->Alpha() <= 0)) return false;
    if (o->Find<ClipArea>() && !o->Find<RectTransform>()->Contains(point)) return false;
  }
  return true;
}

}  // namespace

Vec2 Interface::ScreenSize() const { return {renderer->Width(), renderer->Height()}; }

Rect Interface::SafeArea() const {
  const Vec2 screen = ScreenSize();
  // y grows upwards, so the bottom inset belongs to Min: a screen of 1080 by 2400 with 90 at the
  // top and 40 at the bottom gives 0, 40 to 1080, 2310.
  return {{safeInsets_.Left, safeInsets_.Bottom}, {screen.x - safeInsets_.Right, screen.y - safeInsets_.Top}};
}

void Interface::SetSafeInsets(const Edges& pixels) { safeInsets_ = pixels; }

// ---- layout and drawing ----

void Interface::FitScreen() {
  for (std::size_t i = 0; i < canvases_.size(); ++i) {  // a scaler may switch canvases on
    Canvas& canvas = *canvases_[i];
    if (!canvas.Destroyed() && canvas.tree_) Guard(canvas, [&] { canvas.tree_->FitScreen(); });
  }
}

void Interface::LayOut() {
  const CostOf cost("layout");
  // Draw goes through this order forwards and Touched backwards, so what is drawn last is touched
  // first. The stable sort keeps canvases of equal order in their sequence.
  const auto lower = [](const Canvas* a, const Canvas* b) { return a->Order() < b->Order(); };
  // Checked first, since stable_sort allocates memory.
  if (!std::is_sorted(canvases_.begin(), canvases_.end(), lower)) {
    std::stable_sort(canvases_.begin(), canvases_.end(), lower);
  }
  for (std::size_t i = 0; i < canvases_.size(); ++i) {  // layout may enable further canvases
    Canvas& canvas = *canvases_[i];
    // Nested canvases are passed over here; Refresh is called on roots.
    if (!canvas.Destroyed() && canvas.Root() == &canvas) Guard(canvas, [&] { canvas.Refresh(); });
  }
}

void Interface::Draw() {
  if (!screen) return;
  const Vec2 size = ScreenSize();
  // Clears before the first canvas draws, not between two of them, so that one canvas does not
  // remove what another has just drawn with.
  if (size != drawnSize_ || Atlas.Crowded()) Atlas.Clear();
  drawnSize_ = size;
  for (Canvas* canvas : canvases_) {
    if (!canvas->Destroyed() && canvas->tree_) Guard(*canvas, [&] { canvas->tree_->Draw(Atlas); });
  }
}

// ---- touches ----

void Interface::HandleTouches() {
  // Reset before the early return, so that the flag covers this frame alone even without a
  // touchscreen.
  hasTakenTap_ = false;
  if (!touchscreen) return;
  for (const Touch& touch : touchscreen->Samples()) {
    Finger& finger = FingerFor(touch.Id);
    // Needs the old position, so it comes before the assignment. Press sets the delta of a new
    // finger back to 0.
    finger.Event.Delta = touch.Position - finger.Event.Position;
    finger.Event.Position = touch.Position;
    switch (touch.Phase) {
      case TouchPhase::Began: Press(finger); break;
      case TouchPhase::Moved:
      case TouchPhase::Stationary: Move(finger); break;
      case TouchPhase::Ended: Lift(finger, true); break;
      case TouchPhase::Canceled: Lift(finger, false); break;
      case TouchPhase::None: break;
    }
  }
  if (const Vec2 notches = touchscreen->Wheel(); notches != Vec2(0)) {
    const SceneObject* list = Listener<ScrollView>(Touched(touchscreen->Hover()));
    if (list) list->Find<ScrollView>()->Scroll(notches);
  }
}

// An unknown id gets a record without targets, for which Move and Lift send nothing. The reference
// is valid until fingers_ grows or shrinks.
Interface::Finger& Interface::FingerFor(int id) {
  const auto known = std::find_if(fingers_.begin(), fingers_.end(), [&](const Finger& f) { return f.Id == id; });
  if (known != fingers_.end()) return *known;
  Finger& finger = fingers_.emplace_back();
  finger.Id = finger.Event.Finger = id;
  return finger;
}

static const Canvas* CanvasOf(const SceneObject& object) {
  for (const SceneObject* at = &object; at; at = at->Parent()) {
    const Canvas* canvas = at->Find<Canvas>();
    if (canvas && canvas->Enabled()) return canvas;
  }
  return nullptr;
}

static float LipOf(const SceneObject& button) {  // how far it stands out below its rectangle
  const auto* const image = button.Find<Image>();
  const auto* const slab = image ? dynamic_cast<const Slab*>(image->Sprite().Get()) : nullptr;
  return slab ? slab->LipHeight() : 0;
}

// The topmost object that a finger at this point touches. Small ones are also touched beside their edge, unless another
// one lies there.
SceneObject* Interface::Touched(Vec2 point) const {
  for (std::size_t c = canvases_.size(); c-- > 0;) {
    const Canvas& canvas = *canvases_[c];
    const Canvas* root = canvas.Root();
    if (canvas.Destroyed() || !root->tree_ || root->InWorld()) continue;
    const auto& nodes = root->tree_->Nodes();
    // `found` is the first direct hit and ends the loop; `near` is the closest listening object
    // whose widened edge holds the point. As nodes are searched from the top, `near` lies above
    // `found`.
    SceneObject *near = nullptr, *found = nullptr;
    float nearest = 1e9f;
    for (std::size_t i = nodes.size(); i-- > 0;) {
      if (!nodes[i].Object || !nodes[i].Object->ActiveInScene()) continue;  // removed since the last layout
      SceneObject& object = *nodes[i].Object;
      const bool listens = Listens(object);
      const auto* graphic = object.Find<Graphic>();
      if (!listens && !(graphic && graphic->CatchesTouches())) continue;
      // The root's nodes include those of nested canvases. Each is considered in its own canvas's
      // turn, so that the order of the canvases decides.
      if (&canvas != CanvasOf(object)) continue;
      const auto& place = *object.Find<RectTransform>();
      const Rect rectangle = place.Rect();
      const Vec2 local = place.LocalPoint(point);
      const Vec2 lip{0, listens ? LipOf(object) : 0};
      if (Rect{rectangle.Min - lip, rectangle.Max}.Contains(local)) {
        // A hit that is clipped or in an open group does not count; the search goes on with what
        // lies beneath.
        if (!Open(object, point)) continue;
        found = &object;
        break;
      }
      if (!listens) continue;
      // Widens each side to LeastTouchSize: a button of 80 by 40 gets 20 more on the left and
      // right and 40 above and below. Larger sides get nothing.
      const Vec2 margin = glm::max((Vec2(LeastTouchSize) - rectangle.Size()) / 2.f, Vec2(0));
      const float distance = glm::length(local - rectangle.Centre());
      if (distance < nearest && Rect{rectangle.Min - margin, rectangle.Max + margin}.Contains(local) &&
          Open(object, point)) {
        nearest = distance;
        near = &object;
      }
    }
    // An object under the finger that only stops touches, such as a page, yields to a button right beside the finger.
    if (found && (!near || Listener<IPointerClickHandler>(found) || Listener<IPointerDownHandler>(found))) return found;
    // With neither kind of hit, the next lower canvas is searched.
    if (near) return near;
  }
  return nullptr;
}

void Interface::Press(Finger& finger) {
  PointerEvent& event = finger.Event;
  event.Pressed = event.Position;
  event.Delta = Vec2(0);
  event.Dragging = false;
  try {
    Pressed(event.Position);
  } catch (...) {
    LogException(std::current_exception(), "A listener of touches");
  }
  SceneObject* touched = Touched(event.Position);
  // Touching anything but the selected object itself ends the selection, before the new object
  // hears of the press.
  if (selection_ && !(touched && touched == selection_.Get())) Select(nullptr);
  // The three targets are searched separately and may differ: on a button in a list, the button
  // can get the press and the click, the list the drag.
  finger.Pressed = Listener<IPointerDownHandler>(touched);
  finger.Clicked = Listener<IPointerClickHandler>(touched);
  finger.Dragged = Listener<IDragHandler>(touched);
  Send(finger.Pressed, &IPointerDownHandler::OnPointerDown, event);
}

void Interface::Move(Finger& finger) {
  PointerEvent& event = finger.Event;
  if (!finger.Dragged) return;
  if (!event.Dragging) {
    const Canvas* canvas = finger.Dragged->FindInParents<Canvas>();
    const float scale = canvas ? canvas->Root()->ScaleFactor() : 1;
    // Positions are pixels, so the distance is scaled: at a factor of 2 a finger must move 48
    // pixels.
    if (glm::length(event.Position - event.Pressed) < DragDistance * scale) return;
    event.Dragging = true;
    // A finger that has begun to drag clicks nothing, even if it returns to where it started.
    finger.Clicked = nullptr;
    if (finger.Dragged != finger.Pressed) {  // a list takes the finger over from the button in it
      Send(finger.Pressed, &IPointerUpHandler::OnPointerUp, event);
      // Cleared so that Lift does not send OnPointerUp a second time.
      finger.Pressed = nullptr;
    }
    Send(finger.Dragged, &IDragHandler::OnBeginDrag, event);
  }
  Send(finger.Dragged, &IDragHandler::OnDrag, event);
}

void Interface::Lift(Finger& finger, bool click) {
  // `finger` lies in fingers_ and is no longer valid after the erasure, so the rest works on a
  // copy. Erasing first also lets handlers run without this finger in the list.
  const Finger last = finger;
  std::erase_if(fingers_, [&](const Finger& f) { return f.Id == last.Id; });
  Send(last.Pressed, &IPointerUpHandler::OnPointerUp, last.Event);
  if (last.Event.Dragging) Send(last.Dragged, &IDragHandler::OnEndDrag, last.Event);
  // Clicks only if the finger lifts over the same click target that it pressed. The search runs
  // after OnPointerUp and OnEndDrag, so it sees what those have hidden or destroyed.
  if (click && last.Clicked && Listener<IPointerClickHandler>(Touched(last.Event.Position)) == last.Clicked.Get()) {
    hasTakenTap_ = true;
    for (Finger& other : fingers_)
      if (other.Clicked == last.Clicked) other.Clicked = nullptr;  // two fingers on a button press it once
    Click(last.Clicked, last.Event);
  }
}

// A listener of Clicked may destroy or deactivate the object; Send checks for both before it calls
// the handlers.
void Interface::Click(const Ref<SceneObject>& object, const PointerEvent& event) {
  Guard(*object, [&] { Clicked(*object); });
  Send(object, &IPointerClickHandler::OnPointerClick, event);
}

// Goes straight to the click: there is no press or lift, and HasTakenTap does not change.
void Interface::Click(SceneObject& object) {
  PointerEvent event;
  event.Position = event.Pressed = Vec2(object.Find<RectTransform>()->WorldCentre());
  Click(Ref(&object), event);
}

void Interface::Select(SceneObject* object) {
  const Ref<SceneObject> former = selection_;
  if (former.Get() == object) return;
  // Changed before any handler runs, so that OnDeselect already sees the new selection. As a Ref
  // it also lets Send notice if that handler has destroyed the new object.
  selection_ = object;
  const PointerEvent none;
  Send(former, &ISelectHandler::OnDeselect, none);
  Send(selection_, &ISelectHandler::OnSelect, none);
}

}  // namespace engine
