#pragma once
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "engine/ui/sprite.h"
#include "game/names.h"

namespace Vantor::Tools {

class DebugMenu;

// One line of a page: a copy of one of the menu's patterns.
struct DebugRow {
  std::string Pattern;  // name of a child of Patterns in assets/tools/debug_menu.json
  std::string Text;
  // Connects the copy's controls, and returns a function that shows the current value without raising events.
  std::function<std::function<void()>(SceneObject& copy, DebugMenu& menu)> Connect;
};

// The rows of a page, from top to bottom. Each reads its value again after any change on the page.
//   rows.Switch("No damage", state.InvincibilityNoDamageIsOn);
//   rows.Value("Speed", {0.25f, 4, 0.25f}, [&] { return Speed(); }, [&](float speed) { SetSpeed(speed); });
//   rows.Button("Kill the runner", [] { Kill(); });
// A button's function may return a Task: the menu waits for it, shows its error, and builds the page anew.
class DebugRows {
 public:
  struct Range {
    float Min = 0, Max = 1;
    float Step = 0;  // 0: any value between the limits
  };

  void Section(std::string text);
  void Fact(std::string name, std::function<std::string()> now);
  void Fact(std::string name, std::string value, Ref<Sprite> icon = nullptr);
  void Picture(std::string name, Ref<Sprite> picture);
  void Switch(std::string text, std::function<bool()> now, std::function<void(bool)> set);
  void Switch(std::string text, bool& value);
  void Value(std::string text, Range range, std::function<float()> now, std::function<void(float)> set);
  void Value(std::string text, Range range, float& value);
  void Choice(std::string text, std::vector<std::string> options, std::function<int()> now,
              std::function<void(int)> set);
  void Entry(std::string text, std::function<std::string()> now, std::function<void(const std::string&)> set);

  template <class F>
  void Button(std::string text, F press) {
    if constexpr (std::is_void_v<std::invoke_result_t<F&>>) {
      AddButton(std::move(text), [press = std::move(press)] {
        press();
        return AtOnce();
      });
    } else {
      AddButton(std::move(text), [press = std::move(press)] { return Finish(press()); });
    }
  }

  const std::vector<DebugRow>& All() const { return rows_; }

 private:
  static Task<> AtOnce() { co_return; }
  template <class T>
  static Task<> Finish(Task<T> work) {
    co_await work;
  }
  void AddButton(std::string text, std::function<Task<>()> press);

  std::vector<DebugRow> rows_;
};

}  // namespace Vantor::Tools
