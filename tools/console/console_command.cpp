/*
 * Shared behaviour of the console's commands. Execute answers Help itself and passes anything else
 * to Run. The switch and number bases turn the text into a value, hand it to Switch or Set and
 * confirm it, or refuse it with the help text.
 */
#include "tools/console/console_command.h"

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "tools/console/debug_command_controller.h"

namespace Vantor::Tools {

std::vector<std::string> ConsoleCommand::GetAutocompleteOptions() const {
  std::vector<std::string> lines{name_ + " Help"};
  // An empty argument stands for the bare name, so a command that keeps the default Arguments
  // offers "X Help" and "X".
  for (const std::string& argument : Arguments()) lines.push_back(argument.empty() ? name_ : name_ + " " + argument);
  return lines;
}

void ConsoleCommand::Execute(std::string_view arguments) {
  if (EqualsIgnoringCase(arguments, "Help")) return Say(name_ + ": " + GetHelp());
  Run(arguments);
}

void ConsoleCommand::Say(std::string_view text) const { DebugCommandController::Instance()->AppendScrollText(text); }
void ConsoleCommand::Refuse() const { Say(name_ + " select option: " + GetHelp()); }
void ConsoleCommand::Confirm(std::string_view arguments) const { Say(Format("{0}={1}", name_, arguments)); }

void SwitchCommand::Run(std::string_view arguments) {
  const bool on = EqualsIgnoringCase(arguments, "On");
  if (!on && !EqualsIgnoringCase(arguments, "Off")) return Refuse();
  Switch(on);
  Confirm(arguments);
}

std::vector<std::string> NumberCommand::Arguments() const { return {RoundTrip(Current())}; }

void NumberCommand::Run(std::string_view arguments) {
  const auto number = ParseNumber<float>(arguments);
  // NaN and infinity are refused, since std::clamp in a Set would let NaN through.
  if (!number || !std::isfinite(*number)) return Refuse();
  Set(*number);
  Confirm(arguments);
}

}  // namespace Vantor::Tools
