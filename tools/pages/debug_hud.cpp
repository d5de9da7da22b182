/*
 * Draws the developer's overlay for a run: text readouts, power bars, touch points and, once the
 * run has ended, a tombstone. While the run goes on, OnUpdate reads input each frame but rebuilds
 * texts and bars only ten times a second. ShowReadouts passes one string through the readers whose
 * flag is set in the DebugMenuStateData. When a run pauses or ends, UpdateRunReport leaves a
 * report on the BlackBoard, which ShowTombstone reads afterwards. Each of the two texts clears the
 * other's label.
 */
#include "tools/pages/debug_hud.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/event_provider_locator.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/gestures/touch_debugger.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/guards/chaser/chaser_enemy_behaviour.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_director.h"
#include "game/hub/black_board.h"
#include "game/map/game_board_explorer.h"
#include "game/map/run_on_map.h"
#include "game/powers/active_powers.h"
#include "game/powers/power.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/pacer.h"
#include "game/track/planning/track_system.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

void DebugHud::Describe(TypeBuilder<DebugHud>& type) {
  type.Field("Readouts", &DebugHud::Readouts_)
      .Field("Tombstone", &DebugHud::Tombstone_)
      .Field("PowersContent", &DebugHud::PowersContent_)
      .Field("PowerDurationBar", &DebugHud::PowerDurationBar_)
      .Field("Touches", &DebugHud::Touches_);
}

void DebugHud::OnCreate() {
  // ReadInput feeds the listener, and the listener's answer comes back here to fill input_,
  // stamped with the frame.
  listener_.InputProcessed.Add(
      this, [this](auto action, auto swipe) { input_.AddNewInputRecord(action, swipe, Time::Frame()); });
  // All bars are made at once and reused; ShowPowers hides those it does not need.
  for (std::size_t i = 0; i < MostPowers; ++i) {
    bars_.emplace_back(&PartOf<UI::DurationBarWidget>(Instantiate(*PowerDurationBar_, PowersContent_.Get())));
  }
}

// Rates beyond these limits come from a pause or from a hidden window.
void Rates::Update() {
  constexpr float Lowest = 5, Highest = 500;
  const float before = Now.SmoothFps();
  Now.UpdateFrame(true);
  const float rate = Now.SmoothFps();
  // An unchanged rate is not counted again, so Sum and Count grow only when the value moves.
  if (rate == before || rate < Lowest || rate > Highest) return;
  // The first counted rate sets Low, whatever it held before. Rates of 60, 50 and 58 give Low 50
  // and an average of 168 / 3 = 56.
  Low = Count ? std::min(Low, rate) : rate;
  High = std::max(High, rate);
  Sum += rate;
  ++Count;
}

std::string Rates::Text() const {
  // Before the first rate Count is 0; dividing by 1 instead avoids a division by zero.
  return Format("FPS: {0:0} Avg: {1:0.00} High: {2:0.00} Low: {3:0.00}", Now.SmoothFps(), Sum / std::max(Count, 1),
                High, Low);
}

void DebugHud::OnUpdate() {
  rates_.Update();
  const RunnerGameLifetime* const run = RunnerGameLifetime::Active();
  if (!run || !run->ActivePawn()) return;  // the tombstone stays over the result
  const bool isPaused = !run->IsRunning() || Services().TimeScaleManager().IsPaused();
  // True only in the frame where the pause begins. An ended run counts as paused, so the report is
  // written before the tombstone below reads it.
  if (!std::exchange(wasPaused_, isPaused) && isPaused) UpdateRunReport(*run);
  if (!run->IsRunning()) return ShowTombstone(*run);
  // A different pawn drops the input and rates gathered with the last one.
  if (runner_ != run->ActivePawn()) Listen(*run->ActivePawn());
  // Has to stay above the time check below, or swipes between two texts would be missed.
  ReadInput();
  Touches_->SetActive(DebugStateApplier::State().TouchPointsOverlayIsOn);
  if (Time::Real() < nextTextAt_) return;
  nextTextAt_ = Time::Real() + 0.1;  // ten times a second is as fast as one can read
  ShowReadouts(*run);
  ShowPowers(*run);
}

void DebugHud::Listen(RunnerPawnExtension& runner) {
  runner_ = &runner;
  input_.Clear();
  rates_ = {};
}

void DebugHud::ReadInput() {
  SwipeDirection swipe = SwipeDirection::None;
  bool hasTap = false;
  // Another kind of controller has no processed gestures to read; the swipe then stays None and a
  // zero vector is passed on.
  if (const auto* const controller = dynamic_cast<const RunnerPawnController*>(runner_->Controller()))
    swipe = RunnerPawnController::GetSwipePerformed(controller->LastProcessedGestures, hasTap);
  listener_.ProcessInputResolved(runner_->CurrentActions(),
                                 swipe == SwipeDirection::None ? Vec2(0) : SwipeDirectionExtensions::ToVector(swipe));
}

// ---- readouts ----

static void ReadFrames(std::string& text, const RunnerGameLifetime&, const Rates& rates) {
  text += rates.Text() + "\n";
}

static const ExplorationScoutMode::IReadOnlyGameBoardExplorer* Explorer() {  // null unless the run belongs to the map
  const auto* const map = scenes->FindAny<ExplorationScoutMode::RunOnMap>();
  return map ? map->Explorer() : nullptr;
}

static void ReadDistance(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  text += Format("Distance Ran: {0:0}\n", run.ActivePawn()->TotalDistanceRan());
  const auto* const explorer = Explorer();
  if (!explorer) return;
  text += Format("{0}{1}: {2:0}\n", explorer->RunningOnLandmark() ? "Landmark " : "", explorer->CellTitle(),
                 explorer->CellCompletionAmount());
}

static void ReadLandmarks(std::string& text) {
  const auto* const explorer = Explorer();
  // Off the map the explored count reads 0 and the scouted line is left out.
  text += Format("Landmarks Explored: {0}\n", explorer ? explorer->Board().LandmarksExploredCount() : 0);
  if (explorer) text += Format("Landmarks Scouted: {0}\n", explorer->LandmarksScoutedCount());
}

static void ReadElevation(std::string& text, const RunnerGameLifetime&, const Rates&) {
  const auto& heights = Services().Resolve<EventProviderLocator>().GetEventProvider<ElevationEventProvider>().Now();
  text += Format("Elevation: {0:0.0}  Max: {1:0.0}  Min: {2:0.0}\nClimbed: {3:0.0}  Descended: {4:0.0}\n",
                 heights.CurrentElevation, heights.HighestElevation, heights.LowestElevation,
                 heights.TotalElevationClimbed, heights.TotalElevationDescended);
}

static void ReadState(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  const RunnerPawnExtension& runner = *run.ActivePawn();
  const auto nameOf = [](const IReadOnlyState* state) { return state ? state->DisplayName() : "none"; };
  text += Format("Current State: {0}\nPrevious State: {1}\n", nameOf(runner.CurrentState()),
                 nameOf(runner.PreviousRunnerPawnState()));
}

static void ReadBracket(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  const RunnerPawnExtension& runner = *run.ActivePawn();
  text += Format("Speed Bracket: {0}  ({1:0.0} m/s)\n", runner.Motor().AccelerationBracket(), runner.ForwardSpeed());
}

static std::string NameOf(const TrackLayoutNode& node) {
  const std::string stretch = node.SegmentBlueprint ? node.SegmentBlueprint->Template->Name() : "Unknown";
  // A node may lack its blueprint or experience; the missing half reads Unknown.
  return TrackBlueprintTemplate::WithoutPrefix(stretch) + " - " +
         (node.ExperienceName.empty() ? "Unknown" : node.ExperienceName);
}

static void ReadTrack(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  TrackSystem* const road = run.ExposeTrackSystem();
  if (!road) return;
  const auto here = run.GetCurrentTrackLayoutNode();
  text += Format("Run Seed: {0} ({1})\n", road->RandomNumberGenerator().Seed(), run.NembraConfigurationAsset()->Name());
  text += Format("Target: {0:0.000}  Esti: {1:0.000}\n", road->Pacer().GetTargetStressLevel(),
                 road->StressEvaluator().EstimateCurrentStress());
  if (!here) return;
  text += "Current: " + NameOf(*here) + "\n";
  if (const auto before = here->Parent()) text += "Previous: " + NameOf(*before) + "\n";
  // A fork gives one line for each branch.
  for (const auto& next : here->Next()) text += "Next: " + NameOf(*next) + "\n";
}

static void ReadGuards(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  const auto* const guards = Enemies::EnemyDirector::Current();
  const Enemies::ChaserGameplayManager* const chaser = run.Chaser();
  if (!guards || !chaser) return;
  // Has to match the numbering of the movement mode, whose value is the index.
  static constexpr const char* Modes[] = {"Idle", "Arriving", "Active", "Departing", "EnemyVictory"};
  text += Format("Danger: {0}/{1}  Guards: {2}\n", guards->DangerLevel(), guards->MaxDangerLevel(),
                 guards->ListAllEnemies().size());
  text += Format("Chasing: {0}", chaser->ShouldChase());
  if (chaser->Chaser()) text += Format("  Mode: {0}", Modes[static_cast<int>(chaser->Chaser()->CurrentMovementMode())]);
  text += "\n";
}

static void ReadScore(std::string& text, const RunnerGameLifetime& run, const Rates&) {
  // The located ScoreKeeper may be of another kind than RunnerScoreKeeper; then the cast is null
  // and nothing is written.
  const auto* const score = dynamic_cast<const RunnerScoreKeeper*>(ServiceLocator::Find<ScoreKeeper>());
  if (!score) return;
  text += Format("Current Score:{0}  × {1:0.##}\nGlobal Score Multiplier:{2} Player Score Multiplier:{3}\n",
                 score->CurrentScore, score->GetMultiplier(), score->GlobalScoreMultiplier(),
                 score->PlayerScoreMultiplier());
  for (const auto& [name, metric] :
       std::initializer_list<std::pair<const char*, MetricType>>{{"metre", MetricType::Distance},
                                                                 {"coin", MetricType::SoftCurrency},
                                                                 {"gift", MetricType::Pickups},
                                                                 {"guard", MetricType::Enemies}}) {
    // The second number is the contribution asked for a single unit of the metric.
    text += Format("  a {0}: {1:0.##}, now {2}\n", name, score->GetMetricMultiplierValue(metric),
                   score->GetScoreContribution(metric, 1));
  }
}

// The latest touches, each with the gestures that it has become.
static void ReadTouches(std::string& text) {
  auto* const gestures = scenes->FindAny<GestureRecognizer>();
  if (!gestures) return;
  for (const auto* const touch : gestures->DebuggerAndroidIOS().MostRecentTouches() | std::views::take(5))
    text += Format("Touch {0}    {1}\n", touch->TouchID, touch->GetGesturesPerformedString());
}

// Pairs a flag with the reader that it switches. One more row serves both ShowsAnything and
// ShowReadouts, and the order of rows is the order of the text. A reader has to end what it writes
// with a line break, because ShowText cuts off the last character.
static constexpr struct {
  bool DebugMenuStateData::*IsOn;
  void (*Read)(std::string& text, const RunnerGameLifetime& run, const Rates& rates);
} AllReadouts[] = {
    {&DebugMenuStateData::FPSReadoutIsOn, &ReadFrames},
    {&DebugMenuStateData::DistanceRanReadoutIsOn, &ReadDistance},
    {&DebugMenuStateData::ElevationReadoutIsOn, &ReadElevation},
    {&DebugMenuStateData::PawnStateIsOn, &ReadState},
    {&DebugMenuStateData::DebugBracketIsOn, &ReadBracket},
    {&DebugMenuStateData::TrackReadoutIsOn, &ReadTrack},
    {&DebugMenuStateData::ChaserReadoutIsOn, &ReadGuards},
    {&DebugMenuStateData::ScoreHudIsOn, &ReadScore},
};

bool DebugHud::ShowsAnything(const DebugMenuStateData& state) {
  // DebugHacksOpener makes and shows the overlay by this answer. A switch left out here would show
  // nothing if it were the only one on.
  return LandmarksCounters || state.TombstoneHudIsOn || state.PowersHudIsOn || state.TouchPointsOverlayIsOn ||
         state.SwipeInfoOverlayIsOn ||
         std::ranges::any_of(AllReadouts, [&](const auto& readout) { return state.*readout.IsOn; });
}

void DebugHud::ShowReadouts(const RunnerGameLifetime& run) {
  const DebugMenuStateData& state = DebugStateApplier::State();
  std::string text;
  for (const auto& [isOn, read] : AllReadouts) {
    if (state.*isOn) read(text, run, rates_);
  }
  // Asked apart from the table because its flag is not part of DebugMenuStateData.
  if (LandmarksCounters) ReadLandmarks(text);
  if (state.SwipeInfoOverlayIsOn) {
    text += input_.Text();
    ReadTouches(text);
  }
  ShowText(*Tombstone_, "");
  ShowText(*Readouts_, std::move(text));
}

void DebugHud::UpdateRunReport(const RunnerGameLifetime& run) {
  const auto stretch = run.GetLastTrackSegmentPlayerWasOn();
  // The BlackBoard owns the report; assigning a new one frees the last.
  BlackBoard::EndRunnerResults = std::make_unique<EndRunnerResults>(EndRunnerResults{
      .DistanceRan = Format("Distance Ran: {0}", run.ActivePawn()->TotalDistanceRan()),
      .SegmentPlayerDiedOn = "Last segment: " + RunnerGameLifetime::GetSegmentNameFromTrackSegment(stretch.Get())});
}

void DebugHud::ShowTombstone(const RunnerGameLifetime& run) {
  // ShowPowers is not called after the end, so its bars have to be hidden here.
  PowersContent_->SetActive(false);
  std::string text;
  if (DebugStateApplier::State().TombstoneHudIsOn) {
    // Relies on UpdateRunReport having run at an earlier pause or in this frame.
    const EndRunnerResults& report = *BlackBoard::EndRunnerResults;
    text = Format("{0}\n{1}  Hurt by: {2}\n", report.SegmentPlayerDiedOn, report.DistanceRan,
                  run.RunnerLastCauseOfDeath());
    ReadScore(text, run, rates_);
  }
  ShowText(*Readouts_, "");
  ShowText(*Tombstone_, std::move(text));
}

void DebugHud::ShowText(Label& label, std::string text) {
  SceneObject& panel = *label.Owner().Parent();
  panel.SetActive(!text.empty());
  if (text.empty()) return;
  // Drops the final line break. The return above matters here, since pop_back on an empty string
  // is undefined.
  text.pop_back();
  label.SetText("<size=80%>" + text);
  PartOf<Image>(panel).SetColour(Colour{0, 0, 0, DebugStateApplier::State().ReadoutOpacity});
}

// ---- powers: the next to end comes first ----

void DebugHud::ShowPowers(const RunnerGameLifetime& run) {
  const bool isOn = DebugStateApplier::State().PowersHudIsOn;
  PowersContent_->SetActive(isOn);
  if (!isOn) return;
  // powers_ is a member so that its memory is reused; it is cleared at the end to hold no power
  // between two calls.
  run.ActivePawn()->ActivePowers()->GetAllActivePowers(powers_);
  // Sorted by the share left, not by seconds: 8 of 40 s (20 %) stands before 5 of 10 s (50 %).
  // Stable, so that equal powers do not swap bars.
  std::ranges::stable_sort(powers_, {}, [](const auto& power) { return power->Timer().PercentRemaining(); });
  for (std::size_t i = 0; i < MostPowers; ++i) {
    UI::DurationBarWidget& bar = *bars_[i];
    // Powers beyond MostPowers get no bar; bars beyond the powers are hidden.
    bar.Owner().SetActive(i < powers_.size());
    if (i >= powers_.size()) continue;
    const Power& power = *powers_[i];
    const IExpirationTimer& timer = power.Timer();
    bar.SetValue(timer.PercentRemaining());
    // Rounded up, so 3.2 s left of 10 reads 4/10 and 0 appears only at the very end.
    const std::string left = std::isinf(timer.StartingDuration())
                                 ? "endless"
                                 : Format("{0}/{1}", std::ceil(timer.RemainingDuration()), timer.StartingDuration());
    bar.SetNameLabelText(power.Row().GetDisplayName());
    bar.SetDetailsLabelText(
        Format("Duration: {0} Stack Lvl: {1}/{2}", left, power.CurrentStackLevel(), Power::MaxStackLevel));
  }
  powers_.clear();
}

}  // namespace Vantor::Tools
