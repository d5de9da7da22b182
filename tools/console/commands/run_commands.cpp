/*
 * Console commands that act on the runner during a run: scaling the counted distance, killing the
 * runner after a delay, and making it invincible. The distance scale is written straight to the
 * present runner's motor. The other two keep their own state and work from Update, which the
 * controller calls once a frame, and they look up the runner anew each time.
 */
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/commands/the_runner.h"
#include "tools/console/mode_command.h"
#include "tools/measuring/record_frame_statistics.h"

namespace Vantor::Tools {
namespace {

// Finds the runner in the hub, too.
RunnerPawnExtension* RunnerOfRun() { return IRunnerGameLifetime::ActiveInstancePawn(); }

class CommandDistanceRanScale final : public NumberCommand {
 public:
  CommandDistanceRanScale() : NumberCommand("DistanceRanScale") {}
  std::string GetHelp() const override { return Format("How much of each metre counts. Current={0}", Current()); }

 private:
  float Current() const override {
    const RunnerPawnExtension* const runner = RunnerOfRun();
    // Reading falls back to 1, the scale that changes nothing, so help and completion work without
    // a runner; Set throws through TheRunner instead.
    return runner ? runner->Motor().DistanceRanUpdateMultiplier : 1;
  }
  // Beyond that, a run has more metres than its counters hold.
  void Set(float factor) override { TheRunner().Motor().DistanceRanUpdateMultiplier = std::clamp(factor, 0.f, 1000.f); }
};

// In the hub the countdown waits with the runner.
class CommandKillPawnAfterSeconds final : public NumberCommand {
 public:
  CommandKillPawnAfterSeconds() : NumberCommand("KillPawnAfterSeconds") {}
  std::string GetHelp() const override {
    return Format("Kill the pawn after X seconds. Use <=0 to unset. Current={0}.", left_);
  }

  void Update() override {
    const auto* const run = IRunnerGameLifetime::ActiveInstance();
    if (left_ <= 0 || !run || !run->IsRunning() || !run->ActivePawn()) return;
    left_ -= Time::Delta();
    if (left_ > 0) return;
    // Zero means unset, so the kill happens once. With 1 second left and frames of 0.4 seconds,
    // the values are 0.6, 0.2 and -0.2, and the third frame kills.
    left_ = 0;
    using Tags = DamageTags;
    run->ActivePawn()->TakeDamage(
        Damage(9999, {Tags::LethalTag, Tags::DoesNotApplyInvincibilityTag, Tags::OverrideNoDeathFlagTag}));
  }

 private:
  float Current() const override { return left_; }
  // Negative input becomes 0, which Update takes as no countdown; a new value replaces the time
  // that is left.
  void Set(float seconds) override { left_ = std::max(seconds, 0.f); }

  float left_ = 0;  // seconds of the run until the runner is killed
};

// The order matters: IsKept compares with >=, so the modes that are kept must come last, from
// Computer_NoDamage on.
enum class Invincible { Off, Session_NoDamage, Session_WithDamage, Computer_NoDamage, Computer_WithDamage };
constexpr std::pair<std::string_view, Invincible> InvincibleNames[] = {
    {"Off", Invincible::Off},
    {"Session_NoDamage", Invincible::Session_NoDamage},
    {"Session_WithDamage", Invincible::Session_WithDamage},
    {"Computer_NoDamage", Invincible::Computer_NoDamage},
    {"Computer_WithDamage", Invincible::Computer_WithDamage}};
EnumNames<Invincible> NamesOf(Invincible) { return InvincibleNames; }

class CommandInvincibility final : public ModeCommand<Invincible> {
 public:
  CommandInvincibility() : ModeCommand("Invincibility", "NembraCommandInvincibility") {}

  void Update() override {  // the next run's runner becomes invincible, too
    RunnerPawnExtension* const runner = RunnerOfRun();
    if (runner == holder_.Get() && given_ == Chosen()) return;
    // Change reads given_, so the old protection is taken away before given_ gets the new mode.
    // From Session_NoDamage to Session_WithDamage, NoDamage and NoDeath are removed and NoDeath is
    // added again.
    if (holder_) Change(&RunnerPawn::RemoveInvincibility);
    holder_ = runner;
    given_ = Chosen();
    if (holder_) Change(&RunnerPawn::AddInvincibility);
  }

 private:
  std::string Explanation() const override {
    return "Set persistent invincibility. With damage, the last heart stays. Session means until the game ends. "
           "Computer "
           "means it will persist until set to some other value.";
  }
  bool IsKept(Invincible mode) const override { return mode >= Invincible::Computer_NoDamage; }

  // Adds or removes, by the member function passed in, the kinds that belong to given_: the
  // NoDamage modes have NoDamage and NoDeath, the WithDamage modes NoDeath alone. The caller
  // checks holder_ first, since it is dereferenced here.
  void Change(void (RunnerPawn::*change)(InvincibilityType)) const {
    if (given_ == Invincible::Off) return;
    if (given_ == Invincible::Session_NoDamage || given_ == Invincible::Computer_NoDamage) {
      ((*holder_).*change)(InvincibilityType::NoDamage);
    }
    ((*holder_).*change)(InvincibilityType::NoDeath);
  }

  Ref<RunnerPawnExtension> holder_;
  Invincible given_ = Invincible::Off;
};

}  // namespace

void AddRunCommands(CommandTable& table) {
  table.Add<CommandDistanceRanScale, CommandKillPawnAfterSeconds, CommandInvincibility, CommandRecordFrameStatistics>();
}

}  // namespace Vantor::Tools
