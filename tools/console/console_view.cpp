/*
 * Draws the console and turns typing and button presses into events for its owner. Text typed by
 * the user raises Typed, text set by code raises LineSet, and a finished line raises Submitted;
 * the view runs no command itself. The buttons come from OptionsFor, which must be set before the
 * options are first shown. Output is gathered in entries_ and written to the label in OnUpdate.
 */
#include "tools/console/console_view.h"

#include <algorithm>

#include "engine/input/keyboard.h"
#include "engine/ui/canvas.h"
#include "framework/objects/part_of.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::Tools {

static constexpr std::size_t MostEntries = 100, MAX_DISPLAY_CHARACTER_COUNT = 4096;
static constexpr const char* Back = "BACK";

void ConsoleView::Describe(TypeBuilder<ConsoleView>& type) {
  type.Base<Menu>()
      .Field("Output", &ConsoleView::output_)
      .Field("Scroll", &ConsoleView::scroll_)
      .Field("Entry", &ConsoleView::entry_)
      .Field("CloseButton", &ConsoleView::closeButton_)
      .Field("Options", &ConsoleView::options_)
      .Field("OptionTemplate", &ConsoleView::optionTemplate_);
}

void ConsoleView::OnCreate() {
  entry_->Changed.Add(this, &ConsoleView::HandleTyped);
  entry_->Submitted.Add(this, &ConsoleView::HandleSubmitted);
  closeButton_->Clicked.Add(this, [this] { Closed(); });
  usualHint_ = InputFieldHint();
}

void ConsoleView::HandleShowStarted() {
  SetHasFocus(true);
  entry_->Select();
  ShowOptions();
  hasNews_ = true;
}

void ConsoleView::OnUpdate() {
  Menu::OnUpdate();
  if (std::exchange(hasNews_, false)) ShowEntries();  // all lines that were added in a frame are shown at once
}

// ---- the line ----

void ConsoleView::HandleTyped(std::string text) {
  Typed(std::move(text));
  ShowOptions();
}

void ConsoleView::HandleSubmitted(std::string text) {
  Submitted(std::move(text));
  // The submitted line may have hidden the view, as LoadTrackConfiguration does, so the entry is
  // selected again only if it is still shown.
  if (Shown() && keyboard->Present()) entry_->Select();
}

void ConsoleView::SetLine(const std::string& text) {
  if (text == Line()) return;
  // Without the event, HandleTyped doesn't run, and the listener of Typed doesn't take a completed
  // line for the user's own.
  entry_->SetWithoutEvent(text);
  entry_->MoveCaretToEnd();
  LineSet(text);
  ShowOptions();
}

Label& ConsoleView::Hint() const { return PartOf<Label>(*entry_->Owner().Child("Text/Hint")); }

void ConsoleView::SetInputFieldHint(std::string text) { Hint().SetText(text.empty() ? usualHint_ : std::move(text)); }

// ---- the buttons ----

void ConsoleView::ShowOptions() {
  std::vector<std::string> options = OptionsFor(Line());
  std::ranges::sort(options);
  if (!Line().empty()) options.insert(options.begin(), Back);
  if (options == shownOptions_) return;
  shownOptions_ = options;
  UI::FillList<Button>(*options_, *optionTemplate_, options, [this](Button& button, const std::string& option) {
    const std::size_t blank = option.find(' ');
    PartOf<Label>(*button.Owner().Child("Text"))
        .SetText(blank == option.npos ? option : option.substr(0, blank) + "\n" + option.substr(blank + 1));
    button.Clicked.Add(this, [this, option] { Choose(option); });
  });
}

void ConsoleView::Choose(const std::string& option) {
  Typed(option);  // before the options are asked for: those of a line that Tab completes stay the same
  if (option == Back) {
    // Drops the last word: "A 3 5" becomes "A 3", then "A", then the empty line.
    const std::size_t blank = Line().rfind(' ');
    return SetLine(blank == std::string::npos || blank == 0 ? "" : Line().substr(0, blank));
  }
  const bool isNews = option != Line();
  SetLine(option);
  // The first press of an option with several completions only fills the line; pressing the option
  // that already stands there runs it.
  if (isNews && OptionsFor(option).size() > 1) return;  // the option has arguments of its own
  HandleSubmitted(option);
  SetLine("");
}

// ---- what was said ----

void ConsoleView::Append(std::string_view text) {
  if (text.empty()) return;
  if (entries_.size() >= MostEntries) entries_.pop_front();
  entries_.push_back({std::string(text), false});
  hasNews_ = true;
}

void ConsoleView::AppendLogged(std::string_view text) {
  if (text.empty()) return;
  Append(text);
  entries_.back().IsLogged = true;
  std::size_t letters = 0;
  // Runs from the newest entry back, so the latest lines are kept and erasing leaves the indexes
  // still to be visited valid. With logged lengths 3000, 1000 and 200, oldest first, the sum
  // reaches 4200 at the 3000, which is erased. Entries that weren't logged are neither counted nor
  // erased here.
  for (std::size_t i = entries_.size(); i-- > 0;) {
    if (entries_[i].IsLogged) letters += entries_[i].Text.size();
    if (entries_[i].IsLogged && letters > MAX_DISPLAY_CHARACTER_COUNT) entries_.erase(entries_.begin() + i);
  }
}

void ConsoleView::SetScrollText(std::string_view text) {
  entries_.clear();
  Append(text);
  // Append returns at once for empty text, so clearing the output needs this to reach the label.
  hasNews_ = true;
}

void ConsoleView::ShowEntries() {
  std::string text;
  for (const OutputEntry& entry : entries_) text.append(text.empty() ? "" : "\n").append(entry.Text);
  output_->SetText(std::move(text));
  Owner().FindInParents<Canvas>()->Refresh();  // layout must be up to date before scrolling to the end
  scroll_->SetVerticalPosition(0);
}

}  // namespace Vantor::Tools
