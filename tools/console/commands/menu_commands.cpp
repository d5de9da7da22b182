#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/save_data_storage.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"
#include "game/characters/characters_system.h"
#include "services/backend/inventory_system.h"
#include "tools/console/commands/command_table.h"
#include "tools/console/debug_command_controller.h"
#include "tools/pages/debug_hacks_opener.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {
namespace {

// A switch that the debug menu shows, too. Its setting is kept on this device.
class MenuSwitchCommand : public SwitchCommand {
 public:
  MenuSwitchCommand(std::string name, bool DebugMenuStateData::*value)
      : SwitchCommand(std::move(name)), value_(value) {}

 protected:
  bool IsOn() const override {
    const bool isLoaded = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>() != nullptr;
    return isLoaded && DebugStateApplier::State().*value_;
  }

 private:
  void Switch(bool on) override {
    DebugStateApplier::State().*value_ = on;
    DebugStateApplier::Apply();
    DebugStateApplier::Save();
  }

  bool DebugMenuStateData::*value_;
};

// During a run, the readouts over it show more about its frames.
class CommandFPSReadout final : public MenuSwitchCommand {
 public:
  CommandFPSReadout() : MenuSwitchCommand("FPSReadout", &DebugMenuStateData::FPSReadoutIsOn) {}
  void Update() override {
    if (!IsOn() || IsInRun()) return;
    // The unscaled time, because the game's own stands still while the console or the menu is open.
    DebugCommandController::Instance()->AppendOneFrameText(Format("FPS: {0:0}", 1 / Time::UnscaledDelta()));
  }
};

class CommandShowRewardedAd final : public ConsoleCommand {
 public:
  CommandShowRewardedAd() : ConsoleCommand("ShowRewardedAd") {}
  std::string GetHelp() const override { return "Show rewarded ad."; }

 private:
  void Run(std::string_view arguments) override {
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
  void Run(std::string_view) override { GiveMissingRunners(); }

  static Task<> GiveMissingRunners() {
    const auto& system = Characters::CharactersSystem::Instance();
    Amounts missing;
    for (const auto& [id, runner] : system.CharactersCatalog()) {
      if (!system.OwnedRunners().Find(id)) missing.push_back({id, 1});
    }
    if (!missing.empty()) co_await Services().Resolve<InventorySystem>().Grant(std::move(missing));
    DebugCommandController::Instance()->AppendScrollText("All runners are there.");
  }
};

}  // namespace

void AddMenuCommands(CommandTable& table) {
  using State = DebugMenuStateData;
  constexpr std::pair<const char*, bool State::*> switches[] = {
      {"DebugDrawer", &State::DrawerIsOn},
      {"DistanceRanReadout", &State::DistanceRanReadoutIsOn},
      {"InputOverlay", &State::TouchPointsOverlayIsOn},
      {"NoLargeVariants", &State::NoLargeVariantsIsOn},
      {"PawnState", &State::PawnStateIsOn},
      {"ScoreHud", &State::ScoreHudIsOn},
      {"SetPowersHud", &State::PowersHudIsOn},
      {"TrackReadout", &State::TrackReadoutIsOn},
  };
  for (const auto& [name, value] : switches) table.Add(std::make_unique<MenuSwitchCommand>(name, value));
  table.Add<CommandFPSReadout, CommandShowRewardedAd, CommandMediationDebugger, CommandUnlockCharacters>();
}

}  // namespace Vantor::Tools
