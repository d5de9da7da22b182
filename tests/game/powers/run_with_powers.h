/*
 * Sets up a run for tests of powers and serves as the IRunnerGameLifetime that powers talk to. The
 * constructor creates the game variables, registers the coin meter and makes this object the
 * active instance; a test then activates powers through Get, moves World on and reads hearts,
 * coins or active powers. Coins and Metres are plain public fields, so a test can read or set them
 * directly.
 */
#pragma once
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/variable_definitions.h"
#include "game/coins/coin_meter_controller.h"
#include "game/perks/perks_deck.h"
#include "game/powers/powers_table.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/values/vn_vars.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/runner_score_keeper.h"
#include "runner/runner_world.h"

namespace Vantor {

// A run on a strip of road with everything that powers use. Its powers table holds the rows of the game.
class RunWithPowers : public IRunnerGameLifetime {
 public:
  RunWithPowers() {
    assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
    VNVars::FetchAllVariables();
    Services().Register<ICoinMeter>(Meter);
    SetActiveInstance(this);
  }
  // Withdraws the pointer to this object, which would dangle once it is gone.
  ~RunWithPowers() override { SetActiveInstance(nullptr); }

  void Get(const PowersTableEntry& row) { Powers().ActivatePower(Power::CreateFrom(row)); }
  // Activates a power with this single effect.
  void Get(std::string effect, std::string formula, std::string type = "permanent", std::string duration = "") {
    // The ID is the same at each call, so a second effect given while the first lasts counts as
    // the same power; call Lose in between to start afresh.
    Get(*Vantor::Powers::PowerStatsImporter::Deserialize(
        {.ID = "9999", .Name = "Test", .ActivationType = type, .Duration = duration, .Stats = {{formula, effect}}}));
  }
  void Lose() { Powers().Reset(); }

  RunnerPawnExtension& Runner() const { return dynamic_cast<RunnerPawnExtension&>(World.runner()); }
  RunnerPawnHealth& Hearts() const { return Runner().PawnHealth(); }
  Ostrel::Nembra::RunnerMode::ActivePowers& Powers() const { return *Runner().ActivePowers(); }

  RunnerWorld World;
  EtherealManager& Bridges = World.Bridges;
  std::shared_ptr<CoinMeterController> Meter = std::make_shared<CoinMeterController>(100);
  Perks::PerksDeck Deck;
  int Coins = 0;  // given to the runner by powers
  int Metres = 0;
  // Mutable because the const Analytics() hands out a pointer through which it can be changed.
  mutable GameLifetimeAnalytics Counts;

  bool IsRunning() const override { return true; }
  int GetCurrentRunMeters() const override { return Metres; }
  GameLifetimeAnalytics* Analytics() const override { return &Counts; }
  RunnerPawnExtension* ActivePawn() const override { return &Runner(); }
  void AddCoins(int amount) override { Coins += amount; }
  Perks::PerksDeck* CurrentPerksDeck() const override { return const_cast<Perks::PerksDeck*>(&Deck); }
  bool InPerkChoiceMoment() const override { return InMoment; }
  void SetInPerkChoiceMoment(bool on) override {
    // exchange returns the old state, so PerkChoiceMomentOver is called on a change from true to
    // false and not when it was false already.
    if (std::exchange(InMoment, on) && !on) PerkChoiceMomentOver();
  }
  bool InMoment = false;
  void CreateNewTrackLaneFollower() override {}
  void HandleEndRun() override {}
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
};

}  // namespace Vantor
