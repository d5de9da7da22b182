#pragma once
#include <deque>
#include <memory>
#include <optional>

#include "tools/console/console_command.h"
#include "tools/console/console_view.h"
#include "tools/console/debug_input_actions.h"
#include "tools/console/game_on_hold.h"

namespace Vantor::Tools {

class LogHandler;

// The developers' console. Ctrl+Space opens it, or three fingers held for five seconds. It runs the command that the
// first word of a line names, and shows its answers and the log. Game time stands still while the console is open.
class DebugCommandController final : public Component {
 public:
  static void Describe(TypeBuilder<DebugCommandController>& type);
  static DebugCommandController* Instance();  // null unless the player is a developer

  // Of several commands with one name, the first of the highest priority stays.
  void RegisterCommand(std::unique_ptr<ConsoleCommand> command);
  const std::vector<std::unique_ptr<ConsoleCommand>>& RegisteredCommands() const { return commands_; }
  ConsoleCommand* Find(std::string_view name) const;  // in any letter case; null for an unknown name

  // The text after the first blank is the command's argument. False, with an answer in the console, for an unknown
  // name.
  bool ExecuteCommand(std::string_view line);
  void ExecuteCommandLine(std::string_view lines);  // several lines, separated by ';'
  void ParseCommandLine(std::string_view commandLine);  // runs the text of each -DebugCommand option

  void AppendScrollText(std::string_view text);  // an answer: a new entry in the console and in the log file
  void ClearScrollText();
  void SetRecordLogMessages(bool record);  // false: the console shows only answers; the log file stays complete

  // Values to be watched while the game runs. They are shown at the top of the screen for two frames, so call these in
  // each frame, such as in a command's Update.
  void AppendOneFrameText(std::string_view text);  // adds a line
  void SetOneFrameText(std::string text) { oneFrameText_ = std::move(text); }

  bool IsVisible() const { return view_->Shown(); }
  void SetVisible(bool visible);
  void ToggleVisible() { SetVisible(!IsVisible()); }

  // At most 32 completions, the likeliest first: lines that begin with the text, then lines that contain it, of each
  // the shortest first.
  std::vector<std::string> GetAutocompleteOptions(std::string_view text) const;

  const std::shared_ptr<LogHandler>& Logs() const { return logs_; }

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  Routine OpenLogFile();
  Routine RunStartUpLines();
  void ShowLogLine(std::string_view line);
  void ShowOneFrameText();
  void Submit(std::string line);
  void PasteLastCommand();
  void CompleteLine();

  Ref<ConsoleView> view_;
  Owned<DebugInputActions> keys_;
  Ref<Label> oneFrameLabel_;
  std::string oneFrameText_;
  std::string autocompleteText_;  // what fits the line that Tab, the up arrow or a button has set
  int visibilityFrames_ = 0;  // frames for which the text at the top stays

  std::vector<std::unique_ptr<ConsoleCommand>> commands_;
  std::shared_ptr<LogHandler> logs_;
  std::optional<GameOnHold> onHold_;  // set while the console is open

  std::deque<std::string> lastCommands_;  // the latest ten known commands, the oldest first
  std::size_t pasted_ = 0;  // how many steps back the up arrow has gone
  std::optional<std::string> completes_;  // text before Tab was pressed, to which all completions refer
  std::size_t nextOption_ = 0;
};

}  // namespace Vantor::Tools
