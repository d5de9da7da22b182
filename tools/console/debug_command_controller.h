#pragma once
#include <deque>
#include <memory>
#include <optional>

#include "engine/input/actions.h"
#include "tools/console/console_command.h"
#include "tools/console/console_view.h"
#include "tools/console/game_on_hold.h"

namespace Vantor::Tools {

class LogHandler;

// The developers' console over the running game. Ctrl+Space opens it, or three fingers held for five seconds. It reads
// a line, runs the command that the first word names, and shows what is said and logged. Time stands still meanwhile.
class DebugCommandController final : public Component {
 public:
  static void Describe(TypeBuilder<DebugCommandController>& type);
  static DebugCommandController* Instance();  // null where nobody is a developer

  void RegisterCommand(std::unique_ptr<ConsoleCommand> command);  // the first of a name keeps it
  const std::vector<std::unique_ptr<ConsoleCommand>>& RegisteredCommands() const { return commands_; }
  ConsoleCommand* Find(std::string_view name) const;  // in any letter case; null when there is none

  // All after the first blank are the command's arguments. False, and a word about it, when there is no such command.
  bool ExecuteCommand(std::string_view line);
  void ExecuteCommandLine(std::string_view lines);  // with ';' between them
  void ParseCommandLine(std::string_view commandLine);  // runs all that stands behind its every "-DebugCommand"

  void AppendScrollText(std::string_view text);  // an answer: a new entry in the console and in the log file
  void ClearScrollText();

  bool IsVisible() const { return view_->Shown(); }
  void SetVisible(bool visible);
  void ToggleVisible() { SetVisible(!IsVisible()); }

  // What the text may become, the likeliest first: lines that begin with it, then those that contain it. Of no text the
  // names of all commands.
  std::vector<std::string> GetAutocompleteOptions(std::string_view text) const;

  const std::shared_ptr<LogHandler>& Logs() const { return logs_; }

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  Routine OpenLogFile();
  Routine RunStartUpLines();
  void Submit(std::string line);
  void PasteLastCommand();
  void CompleteLine();

  Ref<ConsoleView> view_;
  Ref<InputActions> keys_;

  std::vector<std::unique_ptr<ConsoleCommand>> commands_;
  std::shared_ptr<LogHandler> logs_;
  std::optional<GameOnHold> onHold_;  // while it is shown

  std::deque<std::string> lastCommands_;  // the latest ten that were found, the oldest first
  std::size_t pasted_ = 0;  // how many steps back the up arrow has gone
  std::optional<std::string> completes_;  // what was typed before the tab key went through its options
  std::size_t nextOption_ = 0;
};

}  // namespace Vantor::Tools
