/*
 * Owns the console's commands and carries a line from the view, the keys or the command line to
 * the command that it names. Submit and ExecuteCommandLine both end in ExecuteCommand, which
 * splits off the name and lets the command print through AppendScrollText. completes_ holds the
 * text that completion started from; typing, submitting and pasting reset it, setting the line by
 * code doesn't. Start-up work runs in routines that wait for the version and the application, and
 * OnUpdate drives the commands each frame.
 */
#include "tools/console/debug_command_controller.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/text.h"
#include "framework/boot/application_lifetime.h"
#include "framework/platform/runtime_command_line.h"
#include "framework/values/enumerable_distance.h"
#include "game/platform/runtime_build_info.h"
#include "tools/console/log_handler.h"

namespace Vantor::Tools {

static constexpr std::size_t MaxLastSuccessfulCommands = 10, MostOptions = 32;
// Set from OnCreate to OnDestroy and null otherwise; ConsoleCommand::Say dereferences it, so
// commands may print only in between.
static constinit DebugCommandController* consoleController = nullptr;

void DebugCommandController::Describe(TypeBuilder<DebugCommandController>& type) {
  type.Field("View", &DebugCommandController::view_).Field("OneFrameText", &DebugCommandController::oneFrameLabel_);
}

DebugCommandController* DebugCommandController::Instance() { return consoleController; }

void DebugCommandController::OnCreate() {
  consoleController = this;
  logs_ = LogHandler::Install();
  SetRecordLogMessages(true);
  view_->Submitted.Add(this, &DebugCommandController::Submit);
  view_->Typed.Add(this, [this](const std::string& line) {
    completes_.reset();
    if (line.empty()) autocompleteText_.clear();
  });
  view_->LineSet.Add(this, [this](const std::string& line) {
    const auto options = line.empty() ? std::vector<std::string>() : GetAutocompleteOptions(line);
    autocompleteText_ = Join(options, ", ");
    view_->SetInputFieldHint(options.empty() ? "" : options.front());
  });
  view_->Closed.Add(this, [this] {
    SetVisible(false);
    view_->SetInputFieldHint("");
  });
  view_->OptionsFor = [this](std::string_view text) {
    // During a completion the buttons keep to the text it started from, though the line already
    // shows one of its options.
    if (!text.empty()) return GetAutocompleteOptions(completes_.value_or(std::string(text)));
    std::vector<std::string> names;
    for (const auto& command : commands_) names.push_back(command->Name());
    return names;
  };

  keys_ = MakeOwned<DebugInputActions>();
  const auto& keys = keys_->DebugConsole;
  keys.ToggleConsole.Performed.Add(this, [this](const ActionReading&) { ToggleVisible(); });
  keys.PasteLastCommand.Performed.Add(this, [this](const ActionReading&) { PasteLastCommand(); });
  keys.ExecuteAutocomplete.Performed.Add(this, [this](const ActionReading&) { CompleteLine(); });
  keys_->Enable();
}

void DebugCommandController::OnStart() {
  StartRoutine(OpenLogFile());
  StartRoutine(RunStartUpLines());
}

Routine DebugCommandController::OpenLogFile() {
  co_await Until([] { return !RuntimeBuildInfo::ApplicationVersion().empty(); });
  try {
    logs_->Open("nembralog");
  } catch (const std::exception& error) {  // the console works without a file
    LogWarning(std::string("[LogHandler] no log file: ") + error.what());
  }
}

void DebugCommandController::OnDestroy() {
  keys_->Disable();
  onHold_.reset();
  SetRecordLogMessages(false);
  logs_->Remove();
  // Goes before the pointer below is cleared, so a command's destructor still finds the
  // controller.
  commands_.clear();
  consoleController = nullptr;
}

void DebugCommandController::OnUpdate() {
  // Comes before the commands, so one-frame text that they add in Update is shown in the next
  // frame.
  ShowOneFrameText();
  for (const auto& command : commands_) {
    // Caught for each command by itself, so one that throws doesn't keep the rest from updating.
    try {
      command->Update();
    } catch (...) {
      LogException(std::current_exception(), command->Name(), this);
    }
  }
}

// ---- commands ----

void DebugCommandController::RegisterCommand(std::unique_ptr<ConsoleCommand> command) {
  ConsoleCommand& offered = *command;
  // Names are compared in any letter case, and a later command replaces the holder of its name
  // only with a higher priority; on a tie the first one stays.
  const auto holder = std::ranges::find_if(
      commands_, [&](const auto& other) { return EqualsIgnoringCase(other->Name(), offered.Name()); });
  if (holder == commands_.end()) {
    commands_.push_back(std::move(command));
  } else if (offered.GetPriority() > (*holder)->GetPriority()) {
    *holder = std::move(command);
  }
  offered.Awake();
}

ConsoleCommand* DebugCommandController::Find(std::string_view name) const {
  const auto found =
      std::ranges::find_if(commands_, [&](const auto& command) { return EqualsIgnoringCase(command->Name(), name); });
  return found == commands_.end() ? nullptr : found->get();
}

bool DebugCommandController::ExecuteCommand(std::string_view line) {
  const std::size_t blank = line.find(' ');
  const std::string_view name = line.substr(0, blank);
  ConsoleCommand* const command = Find(name);
  if (!command) {
    AppendScrollText((commands_.empty()
                          ? "No commands registered."
                          : "Command " + std::string(name) + " not registered. Type Help for the list of commands.") +
                     " A new one has to stand in the list at the end of its file, and the game be built anew.");
    return false;
  }
  try {
    // The name ends at the first blank and the rest goes on unchanged: "KillPawnAfterSeconds 5"
    // passes "5".
    command->Execute(blank == line.npos ? "" : line.substr(blank + 1));
  } catch (const std::exception& error) {
    AppendScrollText(command->Name() + " failed. " + error.what());
  }
  // True means that the name was known, even if the command threw, so Submit clears such a line
  // and keeps it among the last commands.
  return true;
}

void DebugCommandController::ExecuteCommandLine(std::string_view lines) {
  Log("[DebugCommandController] Processing command line : " + std::string(lines));
  for (const std::string& line : Split(lines, ";")) ExecuteCommand(Trim(line));
}

// Options begin with a hyphen. Hyphens between quotes belong to the option's text.
void DebugCommandController::ParseCommandLine(std::string_view commandLine) {
  // The first, empty option collects what stands before the first hyphen, such as the program's
  // path.
  std::vector<std::string> options{""};
  bool quoted = false;
  for (const char letter : commandLine) {
    // Quotes are dropped but shield hyphens: -DebugCommand "KillPawnAfterSeconds -5" stays one
    // option, while without quotes it would be split before the 5.
    if (letter == '"') {
      quoted = !quoted;
    } else if (letter == '-' && !quoted) {
      options.emplace_back();
    } else {
      options.back() += letter;
    }
  }
  for (const std::string& option : options) {
    // Cuts off the first word and runs the rest, in which semicolons separate the lines.
    if (StartsWithIgnoringCase(option, "DebugCommand")) ExecuteCommandLine(option.substr(option.find(' ') + 1));
  }
}

Routine DebugCommandController::RunStartUpLines() {
  const Ref<ApplicationLifetime> application = ApplicationLifetime::Instance();  // samples have none
  while (application && !application->IsApplicationReady()) co_await NextFrame();
  ParseCommandLine(RuntimeCommandLine::CommandLine());
}

// ---- what is seen ----

void DebugCommandController::AppendScrollText(std::string_view text) {
  if (!logs_->DisableLogs) logs_->FileLog(LogType::Log, text);
  view_->Append(text);
}
void DebugCommandController::ClearScrollText() { view_->SetScrollText(""); }

void DebugCommandController::SetRecordLogMessages(bool record) {
  // Removed first, so that a second call with true doesn't show each line twice.
  logs_->Logged.RemoveOwner(this);
  if (record) logs_->Logged.Add(this, [this](LogType, std::string_view line) { ShowLogLine(line); });
}

void DebugCommandController::ShowLogLine(std::string_view line) {
  const std::string coloured = LogHandler::FormatWithColor(line);
  view_->AppendLogged(coloured.empty() ? line : coloured);
}

void DebugCommandController::AppendOneFrameText(std::string_view text) {
  if (!text.empty()) oneFrameText_.append(oneFrameText_.empty() ? "" : "\n").append(text);
}

void DebugCommandController::ShowOneFrameText() {
  std::string text = autocompleteText_;
  if (!text.empty() && !oneFrameText_.empty()) text += '\n';
  text += std::exchange(oneFrameText_, {});
  if (!text.empty()) {
    oneFrameLabel_->SetText(std::move(text));
    // One frame more than the text needs: without new text the next call still shows the label and
    // counts down to 0, and the call after that hides it.
    visibilityFrames_ = 2;
  }
  oneFrameLabel_->Owner().Parent()->SetActive(visibilityFrames_ > 0);
  visibilityFrames_ = std::max(visibilityFrames_ - 1, 0);
}

void DebugCommandController::SetVisible(bool visible) {
  if (visible == IsVisible()) return;
  if (visible) {
    onHold_.emplace();
    view_->Show();
    Log("[DebugCommandController] ConsoleView.Visible=true. RequestPause(). RequestDisableActions()");
  } else {
    view_->Hide();
    // Otherwise ShowOneFrameText would go on showing the options after the console is closed.
    autocompleteText_.clear();
    onHold_.reset();
  }
}

// ---- the line ----

void DebugCommandController::Submit(std::string line) {
  if (line.empty()) return;
  pasted_ = 0;
  completes_.reset();
  if (!ExecuteCommand(line)) return;  // an unknown command stays in the entry, to be corrected
  view_->SetLine("");
  lastCommands_.push_back(std::move(line));
  if (lastCommands_.size() > MaxLastSuccessfulCommands) lastCommands_.pop_front();
}

void DebugCommandController::PasteLastCommand() {
  if (!IsVisible() || lastCommands_.empty()) return;
  // Counts back from the newest line and stops at the oldest: with three lines, repeated presses
  // take indexes 2, 1, 0 and then 0 again.
  pasted_ = std::min(pasted_ + 1, lastCommands_.size());
  completes_.reset();
  view_->SetLine(lastCommands_[lastCommands_.size() - pasted_]);
}

void DebugCommandController::CompleteLine() {
  if (!IsVisible()) return;
  // The first press stores the line; later ones step through the options of that stored text,
  // because SetLine doesn't reset completes_. With three options the indexes go 0, 1, 2, 0.
  if (!completes_) {
    completes_ = view_->Line();
    nextOption_ = 0;
  }
  const std::vector<std::string> options = GetAutocompleteOptions(*completes_);
  if (!options.empty()) view_->SetLine(options[nextOption_++ % options.size()]);
}

std::vector<std::string> DebugCommandController::GetAutocompleteOptions(std::string_view text) const {
  std::vector<std::string> lines;
  for (const auto& command : commands_) {
    for (std::string& line : command->GetAutocompleteOptions()) lines.push_back(std::move(line));
  }
  lines = EnumerableDistance::RankedStrings(text, std::move(lines));
  // Cut only after ranking, so the order that RankedStrings gives decides which lines are left
  // out.
  if (lines.size() > MostOptions) lines.resize(MostOptions);
  return lines;
}

}  // namespace Vantor::Tools
