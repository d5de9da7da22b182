/*
 * Console commands that start, extend and stop powers and set the duration multipliers of meta
 * powers. Starting one needs a row of the powers table and a live runner. The two commands that
 * take an ID share PowerIdCommand, which parses the words, fetches the runner's active powers and
 * reports the outcome, and leave only the change itself to their Change. The multipliers belong to
 * the active MetaPowerModifiers, so that command asks for no runner.
 */
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/powers/expiration_timer.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/commands/the_runner.h"

namespace Vantor::Tools {
namespace {

class CommandInitializePower final : public ConsoleCommand {
 public:
  CommandInitializePower() : ConsoleCommand("InitializePower") {}
  std::string GetHelp() const override { return Join(Arguments(), ", "); }

 private:
  std::vector<std::string> Arguments() const override {
    std::vector<std::string> names;
    const PowersTable* const table = PowersTable::Current();
    if (!table) return names;
    for (const auto& row : table->Entries()) names.push_back(row->Name);
    return names;
  }

  void Run(std::string_view name) override {
    // Without a runner this throws before the name is looked at, and ExecuteCommand prints the
    // reason instead of the list of powers.
    RunnerPawnExtension& runner = TheRunner();
    // No table and a table without rows both give an empty list, so past this line
    // PowersTable::Current() can be dereferenced.
    if (Arguments().empty()) return Say("No valid powers.");
    if (name.empty()) return Say("Select option: " + GetHelp());
    const PowersTableEntry* const row = PowersTable::Current()->GetEntryByUniqueName(name);
    if (!row) return Say("Select valid option: " + GetHelp());
    runner.ActivatePower(Power::CreateFrom(*row));
    Say(Format("{0} activated {1}", Name(), name));
  }
};

// A command that changes one active power, found by its ID.
class PowerIdCommand : public ConsoleCommand {
 public:
  PowerIdCommand(std::string name, std::string usage) : ConsoleCommand(std::move(name)), usage_(std::move(usage)) {}
  std::string GetHelp() const override { return Name() + " " + usage_; }

 protected:
  // `amount` is the second word, for commands that take one. False: no such power is active.
  virtual bool Change(ActivePowers& powers, int id, float amount) = 0;

  void Run(std::string_view arguments) final {
    RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    if (!runner) Say(Name() + " failed. " + WhyNoRunner());
    const std::vector<std::string> words = Split(arguments, " ");
    const auto id = ParseNumber<int>(words[0]);
    // A blank in the usage text means that a second word is needed: with "<int> <float>", "7 2.5"
    // gives ID 7 and amount 2.5. With "<int>" the amount is a present 0, and the check below
    // passes it, since it asks whether there is a number, not whether it is zero.
    const auto amount = Contains(usage_, " ") ? ParseNumber<float>(words.size() > 1 ? words[1] : "") : 0.f;
    if (!id || !amount) return Say(Format("{0} failed to parse args '{1}' expected {2}", Name(), arguments, usage_));
    if (!runner) return Say(Name() + " failed.");
    // A runner without a set of active powers counts as not found, and Change is then not called.
    const bool isDone = runner->ActivePowers() && Change(*runner->ActivePowers(), *id, *amount);
    Say(Name() + (isDone ? " command executed successfully" : " failed to find active power with that ID"));
  }

 private:
  std::string usage_;
};

class CommandExtendPowerWithID final : public PowerIdCommand {
 public:
  CommandExtendPowerWithID() : PowerIdCommand("ExtendPowerWithID", "<int> <float>") {}
  std::string GetHelp() const override { return "usage: " + PowerIdCommand::GetHelp(); }

 private:
  bool Change(ActivePowers& powers, int id, float amount) override {
    return powers.TryExtendPowerExpiration(id, amount);
  }
};

class CommandStopPowerWithID final : public PowerIdCommand {
 public:
  CommandStopPowerWithID() : PowerIdCommand("StopPowerWithID", "<int>") {}

 private:
  bool Change(ActivePowers& powers, int id, float) override { return powers.ForceStopPowerImmediate(id); }
};

class CommandSetMetaPowerDurationMultipliers final : public ConsoleCommand {
 public:
  CommandSetMetaPowerDurationMultipliers() : ConsoleCommand("SetMetaPowerDurationMultipliers") {}
  std::string GetHelp() const override { return Name() + " <float>"; }

 private:
  void Run(std::string_view arguments) override {
    // Takes the first word only; without a blank, find gives npos and substr keeps the whole text.
    const auto factor = ParseNumber<float>(arguments.substr(0, arguments.find(' ')));
    if (!factor) return Say(Format("{0} failed to parse args '{1}' expected <float>", Name(), arguments));
    MetaPowerModifiers& all = MetaPowerModifiers::ActiveInstance();
    // Overwrites both multipliers, so 2 followed by 3 leaves 3, not 6.
    all.PowerTimeDurationMultiplier = all.PowerDistanceDurationMultiplier = *factor;
    Say(Name() + " command executed successfully");
  }
};

}  // namespace

void AddPowerCommands(CommandTable& table) {
  table.Add<CommandInitializePower, CommandExtendPowerWithID, CommandStopPowerWithID,
            CommandSetMetaPowerDurationMultipliers>();
}

}  // namespace Vantor::Tools
