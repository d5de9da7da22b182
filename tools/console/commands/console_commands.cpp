/*
 * Provides the general commands: a list of all commands, clearing the output, the log switch, the
 * debug time scale and a timed pause. Most of them act at once on the console or a service. The
 * pause works in two stages: Run only notes a request, and Update starts it when time runs again,
 * counts it down and ends it.
 */
#include <algorithm>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"
#include "tools/console/log_handler.h"
#include "tools/console/mode_command.h"

namespace Vantor::Tools {
namespace {

class CommandHelp final : public ConsoleCommand {
 public:
  CommandHelp() : ConsoleCommand("Help") {}
  std::string GetHelp() const override {
    return "List All Commands. On touchscreen, hold 3 fingers for 5 seconds then release to open the menu.";
  }
  std::vector<std::string> GetCategories() const override { return {"General"}; }

 private:
  // Lines are sorted without regard to case, so the list does not follow the order in which
  // commands were registered. A full stop is added only where the help has none.
  void Run(std::string_view) override {
    std::vector<std::string> lines;
    for (const auto& command : DebugCommandController::Instance()->RegisteredCommands()) {
      const std::string help = command->GetHelp();
      lines.push_back(command->Name() + ": " + (help.empty() ? "(No currently valid options)" : help));
      if (!lines.back().ends_with('.')) lines.back() += '.';
    }
    std::ranges::sort(lines, {}, [](const std::string& line) { return ToLower(line); });
    Say("--- ALL COMMANDS ---\n" + Join(lines, "\n"));
  }
};

class CommandClear final : public ConsoleCommand {
 public:
  CommandClear() : ConsoleCommand("Clear") {}
  std::string GetHelp() const override { return "Clear Scroll Window"; }
  std::vector<std::string> GetCategories() const override { return {"General"}; }

 private:
  void Run(std::string_view) override { DebugCommandController::Instance()->ClearScrollText(); }
};

enum class Logging { Active, Session_Disable, Computer_Disable };
constexpr std::pair<std::string_view, Logging> LoggingNames[] = {{"Active", Logging::Active},
                                                                 {"Session_Disable", Logging::Session_Disable},
                                                                 {"Computer_Disable", Logging::Computer_Disable}};
EnumNames<Logging> NamesOf(Logging) { return LoggingNames; }

class CommandLogHandler final : public ModeCommand<Logging> {
 public:
  CommandLogHandler() : ModeCommand("LogHandler", "LogHandler") {}

 private:
  std::string Explanation() const override {
    return "Set persistent showing or hiding the LogHandler. On is the default. Session means off for this session. "
           "Computer means off on this device.";
  }
  // Only the setting for the device is kept; the one for the session is not.
  bool IsKept(Logging mode) const override { return mode == Logging::Computer_Disable; }
  // Both disabling modes do the same here and differ only in IsKept.
  void Apply() override { DebugCommandController::Instance()->Logs()->DisableLogs = Chosen() != Logging::Active; }
};

class CommandTimeScaleMultiplier final : public NumberCommand {
 public:
  CommandTimeScaleMultiplier() : NumberCommand("TimeScaleMultiplier") {}
  std::string GetHelp() const override { return Format("{0}", Current()); }

 private:
  // The factor lives in the time scale manager and not in the command, so a change made elsewhere
  // shows here, too.
  float Current() const override { return Services().TimeScaleManager().GetDebugTimeScale(); }
  void Set(float factor) override { Services().TimeScaleManager().SetDebugTimeScale(factor); }
};

// The open console stops time anyway, so the pause begins when the console is closed.
class CommandPauseForCooldown final : public ConsoleCommand {
 public:
  CommandPauseForCooldown() : ConsoleCommand("PauseForCooldown") {}
  std::string GetHelp() const override { return "Pause the game for a time specified in seconds."; }

  void Update() override {
    // While the scale is 0, time still stands, and the request waits.
    if (wanted_ > 0 && Time::Scale() > 0) {
      pause_.emplace();
      Log(Format("[PauseForCooldown] Pause started for {0} seconds.", wanted_));
      left_ = asked_ = std::exchange(wanted_, 0.f);
    }
    // The frame that starts the pause counts, too: 2 seconds at 0.5 seconds a frame end in the
    // fourth update, the starting one included. Without a pause the first test stops early, and
    // left_ is not touched.
    if (!pause_ || (left_ -= Time::UnscaledDelta()) > 0) return;
    pause_.reset();
    Log(Format("[PauseForCooldown] Pause finished after {0} seconds.", asked_));
  }

 private:
  std::vector<std::string> Arguments() const override { return {"30"}; }
  void Run(std::string_view arguments) override {
    const auto seconds = ParseNumber<float>(arguments);
    // NaN would pass the next test, since comparisons with it are false, and infinity would never
    // count down to 0.
    if (!seconds || !std::isfinite(*seconds)) return Refuse();
    if (*seconds <= 0) return Say("Time in seconds must be positive.");
    // A running pause cannot be replaced, but a request that still waits is overwritten by a new
    // one.
    if (pause_) return Say(Format("PauseForCooldown already active with {0} seconds remaining.", left_));
    wanted_ = *seconds;
    Log(Format("[PauseForCooldown] Pause requested for {0} seconds.", wanted_));
    Confirm(arguments);
  }

  // wanted_ is a request that has not begun, asked_ the full length for the last message, and
  // left_ what remains.
  float wanted_ = 0, asked_ = 0, left_ = 0;  // seconds
  // Has a value exactly while the pause runs.
  std::optional<GameOnHold> pause_;
};

}  // namespace

void AddConsoleCommands(CommandTable& table) {
  table.Add<CommandHelp, CommandClear, CommandLogHandler, CommandTimeScaleMultiplier, CommandPauseForCooldown>();
}

}  // namespace Vantor::Tools
