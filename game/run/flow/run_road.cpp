/*
 * Chooses the road of a run, starts building it and places the guards on it. SetupTrack leads
 * through the steps: the configuration first, because the seed may come from it, then the road
 * made of both, then the guards, and last the wait until the runner has lanes. Wishes come from
 * the command line, the debug tools and the map by way of the black board. The guards follow the
 * road through its events, which also begin and end a chase.
 */
#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/math/random.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "framework/platform/runtime_command_line.h"
#include "game/enemies/fallback_settings_assets.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_director.h"
#include "game/hub/black_board.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/themes/segment_theme.h"

// Which road it is, and who waits on it.
namespace Vantor {

// The map has one field for two kinds of sequence. A generator is tried first; otherwise the same
// object is taken as a fixed sequence, which is null if it is neither.
static void StartWith(TrackOrchestratorConfiguration& road, const ExplorationScoutRunnerArguments& map) {
  road.SegmentThemeAddressable = map.StartingTheme;
  road.GeneratorConfiguration = dynamic_cast<BaseExperienceSequenceGenerator*>(map.StartingSequence.Get());
  road.GenerateExperienceSequence = static_cast<bool>(road.GeneratorConfiguration);
  if (!road.GenerateExperienceSequence) {
    road.ExperienceSequence = dynamic_cast<BaseExperienceSequence*>(map.StartingSequence.Get());
  }
}

// A whole road in one land, for whoever works on that land.
static void ChooseTheme(TrackLayoutPlannerConfiguration& planner) {
  // An address counts only if a theme can be loaded from it, so a mistyped wish changes nothing.
  const auto isLand = [](const std::string& address) {
    return !address.empty() && assets->Find<SegmentTheme>(address) != nullptr;
  };
  std::string wish = RuntimeCommandLine::ValueOf(RuntimeCommandLine::GetCommandLineArgs(), "-SessionThemeOverride");
  if (const auto& tools = BlackBoard::ExplorationRunnerDebugArguments) {
    // Taken out of the tools, so it holds for one run only. It is used up even if the command line
    // has a wish of its own, which goes first.
    const std::string ofTools = std::exchange(tools->OverrideSegmentThemeRef, {});
    if (wish.empty()) wish = ofTools;
  }
  if (isLand(wish)) planner.OverrideSegmentThemeRef = wish;
  // Asked of the planner's address, not of the wish: a valid address that the configuration
  // already had switches the override on too.
  planner.OverrideTheme = isLand(planner.OverrideSegmentThemeRef);
}

// Formats twice: "seed : {0}, set by map arguments" with 42 becomes "seed : 42, set by map
// arguments", and that goes into the sentence. It hands the seed back so that callers can return
// it directly.
static int Logged(int seed, std::string_view whose) {
  Log(Format("[RunnerGameLifetime] This run is using the following {0}", Format(whose, seed)));
  return seed;
}
static int FreshSeed() { return Logged(Random::FreshSeed(), "auto-generated seed : {0}"); }

// ChooseTrackConfiguration must come first: it sets orchestrator_, which WishedSeed reads, and
// configuration_, which the road is made from.
Routine RunnerGameLifetime::SetupTrack() {
  if (renderer->Theme()) Mesh::KeepOnlyFormsFor(*renderer->Theme());  // a run begins where the last one has ended
  ChooseTrackConfiguration();
  // Decides two things below: which seed is used, and whether the beginning has to differ from the
  // last one.
  const std::optional<int> wished = WishedSeed();
  road_ = std::make_unique<EndlessRoad>(configuration_.get(), wished ? *wished : FreshSeed(), *this, *this);
  if (!wished) road_->System().BeginUnlike(BlackBoard::LastBeginning);  // a wished seed always gives the same road
  Log(Format("[RunnerGameLifetime] using orchestrator {0} and track system config {1}", orchestrator_->Name(),
             configuration_->Name()));
  CreateGuards();
  // Each check also drives the building through BuildRoad. The wait ends when the beginning stands
  // or as soon as there are lanes, whichever comes first.
  co_await WaitFor("The road",
                   [this] { return BuildRoad() || road_->Objects().TrackTrackLanes2().DoesTheTrackHaveLanes(); });
}

// The hub shows only where the road begins. The rest is built while the player looks at it.
bool RunnerGameLifetime::BuildRoad() { return roadStands_ = roadStands_ || road_->Begin(); }

// Before the road, which tells them where they may stand. Without them the run goes on.
void RunnerGameLifetime::CreateGuards() {
  // Without these settings neither chaser nor guards are made and no handler is added. That is why
  // CheckForChaseTags can use chaser_ without a check.
  const Ref<const Enemies::EnemyGameplaySettings> danger =
      FallbackSettingsAssets::ForType<Enemies::EnemyGameplaySettings>();
  if (!danger) return;
  chaser_ = std::make_unique<Enemies::ChaserGameplayManager>(ChaserPrefab_);
  guards_ = std::make_unique<Enemies::EnemyDirector>(danger, orchestrator_);
  guards_->PreloadEnemyPrefabs();
  road_->System().OnExperienceTransitioned.Add(
      [this](const IExperience& entered) { guards_->OnRunnerEnteredExperience(entered); });
  road_->System().OnSegmentTagsChanged.Add(this, &RunnerGameLifetime::CheckForChaseTags);
}

void RunnerGameLifetime::CheckForChaseTags(const SegmentExperience& stretch) {
  using Guards = Enemies::EnemyGameplayManager;
  // Read once for both conditions, so a stretch with both tags switches only once: if nobody
  // chases yet, the chase begins here and is not ended by the next line.
  const bool isChased = chaser_->ShouldChase();
  if (!isChased && stretch.TagsContains(BeginChaseTag_)) Guards::SetDangerLevelTo(chaser_->BeginChaseDangerLevel());
  if (isChased && stretch.TagsContains(EndChaseTag_)) Guards::SetDangerLevelTo(0);
}

// The map's wish first, else the usual road. The run works on copies: what it changes is gone with it.
void RunnerGameLifetime::ChooseTrackConfiguration() {
  // Sets configuration_, then orchestrator_, and last the theme. It throws if neither the map nor
  // the run's own field names a configuration.
  const ExplorationScoutRunnerArguments* const map = BlackBoard::ExplorationScoutRunnerArguments.get();
  const Ref<TrackSystemConfiguration> chosen =
      map && map->TrackSystemConfiguration ? map->TrackSystemConfiguration : TrackSystemConfig_;
  if (!chosen) {
    throw InvalidOperation(
        "Could not determine the track configuration to use: the run's driver needs one, or the black board.");
  }
  configuration_ = Copy(*chosen);
  // What follows writes into the orchestrator, so a run from the map gets its own copy; otherwise
  // the changes would stay in the shared asset. Without a map this method changes nothing in it.
  if (map) {
    ownOrchestrator_ =
        Copy(map->TrackOrchestratorConfiguration ? *map->TrackOrchestratorConfiguration : *chosen->OrchestratorConfig);
    // The configuration must point to the copy, because orchestrator_ is read from it below.
    configuration_->OrchestratorConfig = ownOrchestrator_.get();
    if (map->OverrideConfigurationStart) StartWith(*ownOrchestrator_, *map);
    if (map->DifficultySequence) ownOrchestrator_->DifficultySequence = map->DifficultySequence;
  }
  orchestrator_ = configuration_->OrchestratorConfig;
  ChooseTheme(configuration_->LayoutPlannerConfig);
}

// The debug tools go before the map, and the map before the orchestrator. For the first two a
// negative number means no wish, while 0 is a seed: with -1 in the tools and 0 on the map the run
// uses 0. An empty result makes SetupTrack draw a fresh one.
std::optional<int> RunnerGameLifetime::WishedSeed() const {
  const auto& tools = BlackBoard::ExplorationRunnerDebugArguments;
  const auto& map = BlackBoard::ExplorationScoutRunnerArguments;
  if (tools && tools->OverrideTrackSystemSeed >= 0) {
    return Logged(tools->OverrideTrackSystemSeed, "seed : {0}, set by debug arguments");
  }
  if (map && map->OverrideTrackSystemSeed >= 0) {
    return Logged(map->OverrideTrackSystemSeed, "seed : {0}, set by map arguments");
  }
  // Here a separate flag tells whether there is a wish, so the number itself is not tested.
  if (orchestrator_->HasTrackSystemSeedOverride) {
    return Logged(orchestrator_->TrackSystemSeed,
                  "seed : {0}, set by the track system configuration " + configuration_->Name());
  }
  return {};
}

}  // namespace Vantor
