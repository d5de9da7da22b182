/*
 * Turns the calls of a page into rows that the menu can build. Each method stores the name of a
 * pattern, a text and a Connect function. That function later gets a copy of the pattern, hooks up
 * its controls and returns the function that refreshes them. Changes travel from a control through
 * the menu's Touch to the page's setter, after which the rows read their values again. Buttons go
 * through Press instead, and entries wait until typing has ended.
 */
#include "tools/pages/debug_rows.h"

#include <cmath>

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/drop_down.h"
#include "engine/ui/entry.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "framework/objects/part_of.h"
#include "tools/pages/debug_menu.h"

namespace Vantor::Tools {

// Finds a control by the name of a child, so the names used below must match those in the
// patterns.
template <class T>
static T& Part(SceneObject& copy, const char* child) {
  return PartOf<T>(*copy.Child(child));
}

void DebugRows::Section(std::string text) {
  // There is nothing to update, but Connect has to return a function, so it returns an empty one.
  rows_.push_back({"Section", std::move(text), [](SceneObject&, DebugMenu&) { return [] {}; }});
}

void DebugRows::Fact(std::string name, std::function<std::string()> now) {
  // The label is looked up once, when the row is connected. The refresh keeps a reference to it
  // and must not be called after the copy is gone.
  rows_.push_back({"Fact", std::move(name), [now = std::move(now)](SceneObject& copy, DebugMenu&) {
                     return [&label = Part<Label>(copy, "Value"), now] { label.SetText(now()); };
                   }});
}

void DebugRows::Fact(std::string name, std::string value, Ref<Sprite> icon) {
  rows_.push_back({"Fact", std::move(name), [value = std::move(value), icon](SceneObject& copy, DebugMenu&) {
                     // Set once here, as a fixed value needs no refresh.
                     Part<Label>(copy, "Value").SetText(value);
                     if (icon) Part<Image>(copy, "Icon").SetSprite(icon);
                     return [] {};
                   }});
}

void DebugRows::Picture(std::string name, Ref<Sprite> picture) {
  rows_.push_back({"Picture", std::move(name), [picture](SceneObject& copy, DebugMenu&) {
                     Part<Image>(copy, "Picture").SetSprite(picture);
                     return [] {};
                   }});
}

void DebugRows::Switch(std::string text, std::function<bool()> now, std::function<void(bool)> set) {
  rows_.push_back(
      {"Switch", std::move(text), [now = std::move(now), set = std::move(set)](SceneObject& copy, DebugMenu& menu) {
         auto& toggle = Part<Toggle>(copy, "Switch");
         toggle.Changed.Add(&menu, [&menu, set](bool on) { menu.Touch([&] { set(on); }); });
         // Raising the event here would call the setter again, and with it the next refresh.
         return [&toggle, now] { toggle.SetWithoutEvent(now()); };
       }});
}

// Both functions keep a reference, so the value has to outlive the row.
void DebugRows::Switch(std::string text, bool& value) {
  Switch(
      std::move(text), [&value] { return value; }, [&value](bool on) { value = on; });
}

void DebugRows::Value(std::string text, Range range, std::function<float()> now, std::function<void(float)> set) {
  rows_.push_back({"Value", std::move(text),
                   [range, now = std::move(now), set = std::move(set)](SceneObject& copy, DebugMenu& menu) {
                     auto& slider = Part<Slider>(copy, "Slider");
                     // Comes before the listener is added, so an adjustment of the slider to its
                     // new limits does not reach the setter.
                     slider.SetRange(range.Min, range.Max);
                     slider.Changed.Add(&menu, [&menu, range, set](float value) {
                       // Steps count from the minimum, not from 0. With a minimum of 0.25 and a
                       // step of 0.5, a slider at 1.1 gives 0.85 / 0.5 = 1.7, rounded to 2, and so
                       // 1.25.
                       if (range.Step > 0)
                         value = range.Min + std::round((value - range.Min) / range.Step) * range.Step;
                       menu.Touch([&] { set(value); });
                     });
                     // Slider and label both show what the getter returns, not where the slider
                     // was dragged. If the setter adjusts or refuses a value, the row shows the
                     // result.
                     return [&slider, &label = Part<Label>(copy, "Value"), now] {
                       slider.SetWithoutEvent(now());
                       label.SetText(Format("{0:0.##}", now()));
                     };
                   }});
}

void DebugRows::Value(std::string text, Range range, float& value) {
  Value(
      std::move(text), range, [&value] { return value; }, [&value](float now) { value = now; });
}

void DebugRows::Choice(std::string text, std::vector<std::string> options, std::function<int()> now,
                       std::function<void(int)> set) {
  rows_.push_back(
      {"Choice", std::move(text),
       [options = std::move(options), now = std::move(now), set = std::move(set)](SceneObject& copy, DebugMenu& menu) {
         auto& list = Part<DropDown>(copy, "List");
         // The options must be there before the first refresh selects one of them by its index.
         list.SetOptions(options);
         list.Changed.Add(&menu, [&menu, set](int index) { menu.Touch([&] { set(index); }); });
         return [&list, now] { list.SetWithoutEvent(now()); };
       }});
}

// Applies the text once the entry is deselected, also if its row was removed by then.
static Routine SetOnceTyped(Ref<Entry> entry, Ref<DebugMenu> menu, std::function<void(const std::string&)> set) {
  // The parameters are taken by value because the routine runs on for many frames after the
  // listener that started it has returned.
  const std::string before = entry->Text();
  std::string typed = before;
  while (entry && entry->Selected()) {
    co_await EndOfFrame();
    // The text is copied in each frame, since it can no longer be read once the entry is gone. The
    // reference is checked again because the row may vanish during the wait.
    if (entry) typed = entry->Text();
  }
  // Selecting an entry and leaving it unchanged neither calls the setter nor refreshes the page.
  if (typed != before) menu->Touch([&] { set(typed); });
}

void DebugRows::Entry(std::string text, std::function<std::string()> now, std::function<void(const std::string&)> set) {
  const auto connect = [now = std::move(now), set = std::move(set)](SceneObject& copy, DebugMenu& menu) {
    // The namespace is needed because Entry alone means this method here.
    auto& entry = Part<engine::Entry>(copy, "Entry");
    entry.Chosen.Add(&menu,
                     [&entry, &menu, set](const std::string&) { menu.StartRoutine(SetOnceTyped(&entry, &menu, set)); });
    return [&entry, now] {
      // A change in another row refreshes this one too, and would otherwise overwrite what is
      // being typed.
      if (!entry.Selected()) entry.SetWithoutEvent(now());
    };
  };
  rows_.push_back({"Entry", std::move(text), connect});
}

void DebugRows::AddButton(std::string text, std::function<Task<>()> press) {
  rows_.push_back({"Button", std::move(text), [press = std::move(press)](SceneObject& copy, DebugMenu& menu) {
                     // The button sits on the copy itself, not on a child. Press is used because
                     // the work may take a while and may change which rows the page has.
                     PartOf<engine::Button>(copy).Clicked.Add(&menu, [&menu, press] { menu.Press(press); });
                     return [] {};
                   }});
}

}  // namespace Vantor::Tools
