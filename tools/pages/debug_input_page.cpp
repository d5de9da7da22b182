/*
 * Fills the page that tunes touch input while the game runs. ShowInput binds switches to the
 * recognizer and its debugger, then AddSettings uses the type registry to find the float fields of
 * each gesture and gives each a row.
 */
#include <algorithm>

#include "engine/data/register.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/touch_debugger.h"
#include "framework/objects/service_locator.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

// All numbers of a gesture's asset, by field name, to tune them during a run. The file is not changed.
static void AddSettings(DebugRows& rows, IGesture& gesture) {
  auto* const asset = dynamic_cast<Object*>(&gesture);
  const auto types = AllTypes();
  // Looks for the gesture's exact class, not a base. A gesture that is no Object, or whose class
  // is not registered, matches nothing and gets no section.
  const auto type =
      std::ranges::find_if(types, [&](const TypeInfo* t) { return asset && *t->Class == typeid(*asset); });
  if (type == types.end()) return;
  rows.Section(gesture.Name());
  for (const Field& field : (*type)->Fields) {
    // The address of the kind's Text function serves as the mark of a float field; fields of other
    // kinds are skipped.
    if (field.Kind != &DataKind<float>::Text) continue;
    // The offset counts from the object that Self returns, so it must not be added to `asset`
    // itself. The row keeps this reference, so the gesture must outlive it.
    float& value = *reinterpret_cast<float*>(static_cast<char*>((*type)->Self(*asset)) + field.Offset);
    // The range ends at three times the present value, but at least at 1: 5 gives 0 to 15, and 0.2
    // gives 0 to 1.
    rows.Value(field.Name, {0, std::max(1.f, 3 * value)}, value);
  }
}

static GestureRecognizer* Gestures() { return ServiceLocator::Find<GestureRecognizer>(); }

static void ShowInput(DebugRows& rows) {
  GestureRecognizer& recognizer = *Gestures();
  TouchDebugger& debugger = recognizer.DebuggerAndroidIOS();
  rows.Switch("Several swipes in one touch", recognizer.AllowMultipleSoloGesturesPerTouch);
  rows.Switch("By the finger's own clock", recognizer.OverrideSampleTimeWithEventTime);
  rows.Switch(
      "Log every touch", [&] { return debugger.LogAllEvents(); }, [&](bool on) { debugger.SetLogAllEvents(on); });
  rows.Button("What the last touches were", [&] {
    for (const auto* const touch : debugger.MostRecentTouches()) Say(touch->ToString());
  });
  for (const Ref<IGesture>& gesture : recognizer.AllGestures()) AddSettings(rows, *gesture);
}

const DebugPage DebugInputPage{"Input", &ShowInput, [] { return Gestures() != nullptr; }};

}  // namespace Vantor::Tools
