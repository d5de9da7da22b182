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

// The console on the screen: its output, an entry line, and a button for each completion of that line.
class ConsoleView final : public Menu {
 public:
  static void Describe(TypeBuilder<ConsoleView>& type);

  const std::string& Line() const { return entry_->Text(); }
  void SetLine(const std::string& text);

  const std::string& InputFieldHint() const { return Hint().Text(); }
  void SetInputFieldHint(std::string text);  // shown while the line is empty; empty: the usual hint

  void Append(std::string_view text);  // adds a line to the output, also while the console is hidden
  void AppendLogged(std::string_view text);  // the same for the log; its latest 4,096 letters are kept
  void SetScrollText(std::string_view text);  // replaces the whole output

  Event<std::string> Submitted, Typed;
  Event<std::string> LineSet;  // by SetLine, to another text
  Event<> Closed;  // the close button or the back key was pressed; the listener has to hide the view
  std::function<std::vector<std::string>(std::string_view text)> OptionsFor;

  void OnCreate() override;
  void OnUpdate() override;

 protected:
  void HandleShowStarted() override;
  void HandleHideStarted() override { SetHasFocus(false); }
  void OnBackPressed() override { Closed(); }
  bool GetsKeysFirst() const override { return true; }

 private:
  void HandleTyped(std::string text);
  void HandleSubmitted(std::string text);
  void Choose(const std::string& option);
  void ShowOptions();
  void ShowEntries();
  Label& Hint() const;

  Ref<Label> output_;
  Ref<ScrollView> scroll_;
  Ref<Entry> entry_;
  Ref<Button> closeButton_;
  Ref<SceneObject> options_, optionTemplate_;

  struct OutputEntry {
    std::string Text;
    bool IsLogged;
  };
  std::deque<OutputEntry> entries_;  // the oldest first
  std::vector<std::string> shownOptions_;
  std::string usualHint_;
  bool hasNews_ = false;
};

}  // namespace Vantor::Tools
