#pragma once
#include <deque>
#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/entry.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "framework/menus/menu.h"
#include "game/names.h"

namespace Vantor::Tools {

// What is seen of the console: what was said, a line to type, and a button for each way in which the line may go on.
class ConsoleView final : public Menu {
 public:
  static void Describe(TypeBuilder<ConsoleView>& type);

  const std::string& Line() const { return entry_->Text(); }
  void SetLine(const std::string& text);

  void Append(std::string_view text);  // an entry; while it is hidden too
  void Clear();

  Event<std::string> Submitted, Typed;
  Event<> Closed;  // the button or the back key: whoever shows it hides it
  std::function<std::vector<std::string>(std::string_view text)> OptionsFor;

  void OnCreate() override;
  void OnUpdate() override;

 protected:
  void HandleShowStarted() override;
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { Closed(); }
  bool HearsKeysFirst() const override { return true; }

 private:
  void HandleTyped(std::string text);
  void HandleSubmitted(std::string text);
  void Choose(const std::string& option);
  void ShowOptions();
  void ShowEntries();

  Ref<Label> output_;
  Ref<ScrollView> scroll_;
  Ref<Entry> entry_;
  Ref<Button> closeButton_;
  Ref<SceneObject> options_, optionTemplate_;

  std::deque<std::string> entries_;  // the oldest first
  std::vector<std::string> shownOptions_;
  bool hasNews_ = false;
};

}  // namespace Vantor::Tools
