/*
 * Offers switches, readouts on the screen, an input overlay, ads and the missing characters as
 * commands. A readout pairs a switch with a plain function: while it is on, Update fetches the
 * text anew and passes it to the console. The readers return an empty text when there is nothing
 * to read, so a readout can stay on outside a run. Switches differ in where their state lives: in
 * the menu's saved state, in the command itself, or in the thing they switch.
 */
#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/debug/debug_drawer.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/save_data_storage.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/characters/characters_system.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/planning/layout/track_layout.h"
#include "services/backend/inventory_system.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {
namespace {

// A switch that the debug menu shows, too. Its setting is kept on this device.
class MenuSwitchCommand final : public SwitchCommand {
 public:
  // The pointer to a member lets one class serve different bools of the menu's state.
  MenuSwitchCommand(std::string name, bool DebugMenuStateData::*value)
      : SwitchCommand(std::move(name)), value_(value) {}

 private:
  // Until the storage for save data exists the switch counts as off, and State is not called.
  bool IsOn() const override {
    const bool isLoaded = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>() != nullptr;
    return isLoaded && DebugStateApplier::State().*value_;
  }
  // Apply and Save take no argument, so the state must hold the new value before they run.
  void Switch(bool on) override {
    DebugStateApplier::State().*value_ = on;
    DebugStateApplier::Apply();
    DebugStateApplier::Save();
  }

  bool DebugMenuStateData::*value_;
};

// A switch that is off again after a restart.
class SessionSwitchCommand : public SwitchCommand {
 public:
  using SwitchCommand::SwitchCommand;

 protected:
  bool IsOn() const override { return isOn_; }
  void Switch(bool on) override { isOn_ = on; }

 private:
  bool isOn_ = false;
};

// Shows a text at the top of the screen, in the hub, too.
class ReadoutCommand final : public SessionSwitchCommand {
 public:
  ReadoutCommand(std::string name, std::string (*read)()) : SessionSwitchCommand(std::move(name)), read_(read) {}
  void Update() override {
    // The text lasts for one frame and has to be added again in each.
    if (IsOn()) DebugCommandController::Instance()->AppendOneFrameText(read_());
  }

 private:
  std::string (*read_)();
};

// Can be null, so callers test it before they use it.
RunnerPawnExtension* Runner() { return IRunnerGameLifetime::ActiveInstancePawn(); }

std::string ReadDistance() { return Runner() ? Format("Distance Ran: {0:0}", Runner()->TotalDistanceRan()) : ""; }

std::string ReadState() {
  const IReadOnlyState* const state = Runner() ? Runner()->CurrentState() : nullptr;
  return state ? "PawnState=" + std::string(state->DisplayName()) : "";
}

std::string ReadScore() {
  // dynamic_cast of null gives null, so a missing score keeper and one of another kind both lead
  // to the empty text.
  const auto* const score = dynamic_cast<const RunnerScoreKeeper*>(ServiceLocator::Find<ScoreKeeper>());
  if (!score) return "";
  return Format("Current Score:{0} Global Score Multiplier:{1} Player Score Multiplier:{2}", score->CurrentScore,
                score->GlobalScoreMultiplier(), score->PlayerScoreMultiplier());
}

// Empty references are skipped, and a space follows each name, the last one included.
std::string NamesOf(const std::vector<Ref<TrackSegment>>& stretches) {
  std::string names;
  for (const Ref<TrackSegment>& stretch : stretches) {
    if (stretch) names += stretch->Owner().Name() + " ";
  }
  return names;
}

// A run can lack a current node, and a node can lack its segment, so each part has its own
// fallback. The line for previous segments is left out when there are none, while the one for the
// next always appears.
std::string ReadTrack() {
  const RunnerGameLifetime* const run = RunnerGameLifetime::Active();
  if (!run) return "";
  const auto node = run->GetCurrentTrackLayoutNode();
  const TrackSegment* const stretch = node ? node->Segment.Get() : nullptr;
  std::string text = Format("Current: {0} - {1}", stretch ? stretch->Owner().Name() : "Unknown",
                            node ? node->ExperienceName : "Unknown");
  if (stretch && !stretch->PreviousSegments().empty()) text += "\nPrevious: " + NamesOf(stretch->PreviousSegments());
  text += "\nNext: " + (stretch ? NamesOf(stretch->NextSegments()) : "Unknown");
  // Only the first follower is read, so its name is added just where the node is no branch.
  if (node && !node->IsATrackBranch() && !node->Next().empty()) text += " - " + node->Next()[0]->ExperienceName;
  return text;
}

class CommandFPSReadout final : public SessionSwitchCommand {
 public:
  CommandFPSReadout() : SessionSwitchCommand("FPSReadout") {}
  std::string GetHelp() const override { return "On, Off"; }
  void Update() override {
    if (!IsOn()) return;
    // The rates are updated only while the readout is on and a runner exists. Otherwise the last
    // frame alone gives the number: 0.02 seconds show as 50.
    if (Runner()) rates_.Update();
    // The unscaled time, because the game's own stands still while the console or the menu is open.
    DebugCommandController::Instance()->AppendOneFrameText(Runner() ? rates_.Text()
                                                                    : Format("FPS: {0:0}", 1 / Time::UnscaledDelta()));
  }

 private:
  Rates rates_;
};

class CommandDebugDrawer final : public SwitchCommand {
 public:
  CommandDebugDrawer() : SwitchCommand("DebugDrawer") {}
  std::string GetHelp() const override { return "On, Off"; }

 private:
  // The drawer holds the state itself, so the command has no copy that could differ from it.
  bool IsOn() const override { return DebugDrawer::IsOn(); }
  void Switch(bool on) override { DebugDrawer::Toggle(on); }
};

class CommandInputOverlay final : public SwitchCommand {
 public:
  CommandInputOverlay() : SwitchCommand("InputOverlay") {}

 private:
  bool IsOn() const override { return canvas_ != nullptr; }
  void Switch(bool on) override {
    // Without this test a second On would make another overlay and lose the reference to the
    // first.
    if (on == IsOn()) return;
    // canvas_ is not cleared here: IsOn relies on the reference reading null once its object is
    // destroyed.
    if (!on) return Destroy(canvas_.Get());
    canvas_ = &Instantiate(assets->Get<SceneObject>("tools/input_overlay"));
    scenes->KeepAcrossScenes(*canvas_);
  }

  Ref<SceneObject> canvas_;  // null while the overlay is off
};

class CommandShowRewardedAd final : public ConsoleCommand {
 public:
  CommandShowRewardedAd() : ConsoleCommand("ShowRewardedAd") {}
  std::string GetHelp() const override { return "Show rewarded ad."; }

 private:
  void Run(std::string_view arguments) override {
    // Find can give null and is tested first. The exception leaves Run before anything is
    // confirmed.
    if (!Ads::Find() || !Ads::Find()->IsRewardedAdReady()) throw InvalidOperation("No video is ready.");
    Ads::WatchVideo("Console");
    Confirm(arguments);
  }
};

class CommandMediationDebugger final : public ConsoleCommand {
 public:
  CommandMediationDebugger() : ConsoleCommand("MediationDebugger") {}
  std::string GetHelp() const override { return "Show mediation debugger"; }

 private:
  void Run(std::string_view arguments) override {
    DebugHacksOpener::ShowDebugHacks("Ads");
    Confirm(arguments);
  }
};

class CommandUnlockCharacters final : public ConsoleCommand {
 public:
  CommandUnlockCharacters() : ConsoleCommand("UnlockCharacters") {}
  std::string GetHelp() const override { return "Unlock characters debug option"; }

 private:
  // Run does not wait for the task, so the grant may end later; the message in the scroll text
  // tells when it is done.
  void Run(std::string_view) override { GiveMissingRunners(); }

  // Static, so the coroutine keeps no pointer to the command while it waits.
  static Task<> GiveMissingRunners() {
    const auto& system = Characters::CharactersSystem::Instance();
    Amounts missing;
    for (const auto& [id, runner] : system.CharactersCatalog()) {
      if (!system.OwnedRunners().Find(id)) missing.push_back({id, 1});
    }
    // All missing runners go into one grant, one of each. With none missing the grant is skipped,
    // but the message still comes.
    if (!missing.empty()) co_await Services().Resolve<InventorySystem>().Grant(std::move(missing));
    DebugCommandController::Instance()->AppendScrollText("All runners are there.");
  }
};

}  // namespace

void AddMenuCommands(CommandTable& table) {
  using State = DebugMenuStateData;
  // These constructors take arguments, which Add with a list of types cannot pass, so the commands
  // are made here.
  table.Add(std::make_unique<MenuSwitchCommand>("NoLargeVariants", &State::NoLargeVariantsIsOn));
  table.Add(std::make_unique<MenuSwitchCommand>("SetPowersHud", &State::PowersHudIsOn));
  table.Add(std::make_unique<ReadoutCommand>("DistanceRanReadout", &ReadDistance));
  table.Add(std::make_unique<ReadoutCommand>("PawnState", &ReadState));
  table.Add(std::make_unique<ReadoutCommand>("ScoreHud", &ReadScore));
  table.Add(std::make_unique<ReadoutCommand>("TrackReadout", &ReadTrack));
  table.Add<CommandDebugDrawer, CommandFPSReadout, CommandInputOverlay, CommandShowRewardedAd, CommandMediationDebugger,
            CommandUnlockCharacters>();
}

}  // namespace Vantor::Tools
