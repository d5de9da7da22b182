/*
 * Turns changes of run metrics into whole points. Game events keep the height share and the counts
 * of avoided obstacles up to date, and GetAdditionalMultipliers adds these to the speed, chain,
 * talent and other shares when a score is asked for. GetMultiplier puts that sum on top of the
 * global multiplier, and Worth applies the result to a change and adds the fraction left over from
 * earlier ones. UpdateScore books the whole points and keeps the new fraction, while
 * GetScoreContribution only previews them. Reset has to run between runs, because counts and
 * fractions would otherwise carry over.
 */
#include "game/run/score/vnt_runner_score_keeper.h"

#include <algorithm>
#include <limits>

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/game_events.h"
#include "game/game_state.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

VNTRunnerScoreKeeper::VNTRunnerScoreKeeper(const ScoreKeeperSettings& settings,
                                           const ScoreMultipliersSettings& multipliers)
    : RunnerScoreKeeper(settings),
      multipliers_(&multipliers),
      global_(GlobalGameValues::Get<float>("ScoreMultiplier")),
      positiveElevation_(GlobalGameValues::Get<float>("ScoreMultiplierPositiveElevation")),
      negativeElevation_(GlobalGameValues::Get<float>("ScoreMultiplierNegativeElevation")),
      slideUnder_(GlobalGameValues::Get<float>("ScoreMultiplierSlideUnder")),
      jumpOver_(GlobalGameValues::Get<float>("ScoreMultiplierJumpOver")),
      speed_(GlobalGameValues::Get<float>("ScoreMultiplierSpeed")) {
  // Each listener captures this and is registered with it as owner, which lets the destructor
  // remove them all with one call.
  const auto listen = [this](int event, auto act) { GameEventSystem::ListenFor(event, act).SetOwner(this); };
  listen(GameEvents::ElevationChanged, [this](const IGameEventData* data) { TakeElevation(data); });
  listen(GameEvents::SlideUnderObstacle, [this](const IGameEventData*) { ++slidesUnder_; });
  listen(GameEvents::JumpOverObstacle, [this](const IGameEventData*) { ++jumpsOver_; });
}

// Without this, a later event would call into a destroyed keeper.
VNTRunnerScoreKeeper::~VNTRunnerScoreKeeper() { GameEventSystem::StopListening(this); }

void VNTRunnerScoreKeeper::TakeElevation(const IGameEventData* data) {
  // The cast to a reference throws if the event carries another type of data.
  const float height = dynamic_cast<const ElevationEventArgs&>(*data).CurrentElevation;
  // Both bracket lists are looked up with a positive height: at -3 metres, NegativeElevation is
  // asked for 3. Exactly 0 matches neither list and gives no share.
  elevationShare_ = height > 0   ? multipliers_->PositiveElevation.GetBracketMultiplier(height)
                    : height < 0 ? multipliers_->NegativeElevation.GetBracketMultiplier(-height)
                                 : 0;
}

float VNTRunnerScoreKeeper::GetMetricMultiplierValue(MetricType metric) const {
  const auto value = [](const char* name) { return GlobalGameValues::Get<float>(name).Value(); };
  switch (metric) {
    case MetricType::SoftCurrency: return value("ScoreMultiplierCoins");
    case MetricType::HardCurrency:
    case MetricType::Distance: return value("ScoreMultiplierDistance");
    case MetricType::Pickups: return value("ScoreMultiplierPickups");
    case MetricType::Enemies: return value("ScoreMultiplierEnemies");
    case MetricType::Points: return 1;
  }
  // Reached only by a value without a case above, so a new metric fails loudly instead of scoring
  // with a wrong multiplier.
  throw NotImplemented(Format("Missing the value lookup for MetricType {0}", static_cast<int>(metric)));
}

// The shares are added, not multiplied with each other. Only the finished sum passes through the
// global variable, so its modifiers act on all shares together.
float VNTRunnerScoreKeeper::GetAdditionalMultipliers() const {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner) return 0;
  const auto shareOf = [](const std::function<float()>& owner) { return owner ? owner() : 0; };
  // Without the check for 0, the lookup could give a bonus from the lowest bracket before the
  // first avoided obstacle.
  const auto feats = [](const ScoreMultiplierBrackets& brackets, int times) {
    return times > 0 ? brackets.GetBracketMultiplier(static_cast<float>(times)) : 0;
  };
  const float speed = multipliers_->Speed.GetBracketMultiplier(runner->GetRunnerPercentToMaxSpeedWithBoost());
  float sum = shareOf(GetTalentMultiplierAdditional) + shareOf(GetCharacterMultiplierAdditional) +
              shareOf(GetLevelBasedMultiplierAdditional);
  sum += slideUnder_.ModifyValue(feats(multipliers_->SlideUnderObstacle, slidesUnder_));
  sum += jumpOver_.ModifyValue(feats(multipliers_->JumpOverObstacle, jumpsOver_));
  // The sign comes from the runner's present height, but the share from the last elevation event.
  // At height 0 neither variable is applied.
  if (runner->CurrentElevation > 0) sum += positiveElevation_.ModifyValue(elevationShare_);
  if (runner->CurrentElevation < 0) sum += negativeElevation_.ModifyValue(elevationShare_);
  sum += speed_.ModifyValue(speed) + (Chain ? Chain->TotalChainMultiplier() : 0) + MiscScoreMultipliers;
  return global_.ModifyValue(sum);
}

float VNTRunnerScoreKeeper::GetMultiplier() const {
  return std::max(1.f, GlobalScoreMultiplier() + GetAdditionalMultipliers());
}

// For a metric value of 1, a multiplier of 1.25, a change of 3 and a kept rest of 0.5, the worth
// is 3.75 + 0.5 = 4.25. A unit is worth at least 1 point, however small the metric's value is.
float VNTRunnerScoreKeeper::Worth(MetricType metric, int change) const {
  constexpr float Most = 1e9f;  // limit for powers that multiply without bounds
  const float each = std::max(1.f, GetMetricMultiplierValue(metric) * GetMultiplier());
  // The limit also keeps the result within the range of int, which both callers need when they
  // round it down.
  return std::min(each * static_cast<float>(change) + rests_[static_cast<std::size_t>(metric)], Most);
}

// Leaves the fraction as it is, so asking repeatedly does not change the score.
int VNTRunnerScoreKeeper::GetScoreContribution(MetricType metric, int change) const {
  return change < 1 ? 0 : FloorToInt(Worth(metric, change));
}

void VNTRunnerScoreKeeper::UpdateScore(MetricType metric, int change) {
  const GameState* const run = GameState::Instance();
  // Changes below 1 never lower the score, and nothing counts once the game has ended. Without a
  // GameState, changes still count.
  if (change < 1 || (run && run->GameEnded)) return;
  const float worth = Worth(metric, change);
  const int whole = FloorToInt(worth);
  // Adds no more than the room left below the largest int, so the score stops there instead of
  // overflowing.
  CurrentScore += std::min(whole, std::numeric_limits<int>::max() - CurrentScore);
  // A worth of 4.25 books 4 points and keeps 0.25 for the next change of this metric.
  rests_[static_cast<std::size_t>(metric)] = worth - static_cast<float>(whole);
}

// The talent, character and level functions and Chain are left as they are.
void VNTRunnerScoreKeeper::Reset() {
  RunnerScoreKeeper::Reset();
  MiscScoreMultipliers = 0;
  elevationShare_ = 0;
  slidesUnder_ = jumpsOver_ = 0;
  rests_ = {};
}

void InitializeVNTScoreKeeperBootStep::Describe(TypeBuilder<InitializeVNTScoreKeeperBootStep>& type) {
  type.Field("ScoreKeeperSettings", &InitializeVNTScoreKeeperBootStep::ScoreKeeperSettings_)
      .Field("ScoreMultipliersSettings", &InitializeVNTScoreKeeperBootStep::ScoreMultipliersSettings_);
}
// Both settings are dereferenced here, so they must be assigned before this step runs. The keeper
// is registered as ScoreKeeper, the type by which other code looks it up.
Routine InitializeVNTScoreKeeperBootStep::Run() {
  Services().Register<ScoreKeeper>(
      std::make_shared<VNTRunnerScoreKeeper>(*ScoreKeeperSettings_, *ScoreMultipliersSettings_));
  return NothingLeft();
}

}  // namespace Vantor
