/*
 * Chooses the configuration, theme and seed of a run's road, then drives the road and its guards
 * until the run is over. SetupTrack must come first, since it makes the road that Build, Update
 * and ContinueAs use without a test for null. Events of the road lead back here, where the tags of
 * a stretch start or end the chase. Guards are optional: once SetupTrack is done, guards_ and
 * chaser_ are either both set or both null.
 */
#include "game/run/flow/road_of_run.h"

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/math/random.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "framework/platform/runtime_command_line.h"
#include "game/fallback_settings_assets.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_director.h"
#include "game/guards/placeholder_enemy_asset_collection.h"
#include "game/hub/black_board.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

void RoadOfRun::Describe(TypeBuilder<RoadOfRun>& type) {
  type.Field("TrackSystemConfig", &RoadOfRun::TrackSystemConfig_)
      .Field("ChaserPrefab", &RoadOfRun::ChaserPrefab_)
      .Field("EnemyAssetFallbacksCollection", &RoadOfRun::EnemyAssetFallbacksCollection_)
      .Field("BeginChaseTag", &RoadOfRun::BeginChaseTag_)
      .Field("EndChaseTag", &RoadOfRun::EndChaseTag_)
      .Field("SharedEnemySettings", &RoadOfRun::SharedEnemySettings_)
      .Field("ForceBuildTrackOnNextUpdate", &RoadOfRun::ForceBuildTrackOnNextUpdate_);
}

// Both are defined here because the header only declares the guard classes, and a unique_ptr needs
// the complete type to destroy its object.
RoadOfRun::RoadOfRun() = default;
RoadOfRun::~RoadOfRun() = default;

// ---- choosing the road ----

static void StartWith(TrackOrchestratorConfiguration& road, const ExplorationScoutRunnerArguments& map) {
  road.SegmentThemeAddressable = map.StartingTheme;
  // The map's starting sequence may be a generator or a finished sequence, and the cast tells
  // which. A generator wins; anything else is tried as a finished sequence, which becomes null if
  // that cast fails too.
  road.GeneratorConfiguration = dynamic_cast<BaseExperienceSequenceGenerator*>(map.StartingSequence.Get());
  road.GenerateExperienceSequence = static_cast<bool>(road.GeneratorConfiguration);
  if (!road.GenerateExperienceSequence) {
    road.ExperienceSequence = dynamic_cast<BaseExperienceSequence*>(map.StartingSequence.Get());
  }
}

// Sets one land for the whole road if the command line or a developer tool names it.
static void ChooseTheme(TrackLayoutPlannerConfiguration& planner) {
  const auto isLand = [](const std::string& address) {
    return !address.empty() && assets->Find<SegmentTheme>(address) != nullptr;
  };
  std::string wish = RuntimeCommandLine::ValueOf(RuntimeCommandLine::GetCommandLineArgs(), "-SessionThemeOverride");
  if (const auto& tools = BlackBoard::ExplorationRunnerDebugArguments) {
    // The tool's wish is emptied as it is read, so it holds for one run, even when the command
    // line wins over it.
    const std::string ofTools = std::exchange(tools->OverrideSegmentThemeRef, {});
    if (wish.empty()) wish = ofTools;
  }
  if (isLand(wish)) planner.OverrideSegmentThemeRef = wish;
  // Tests the address now in the planner, not the wish. An override that the configuration already
  // had thus stays in force when the wish is empty or names no known theme.
  planner.OverrideTheme = isLand(planner.OverrideSegmentThemeRef);
}

// The pattern in `whose` is filled first and then put into the log line: seed 42 with the map's
// pattern reads "seed : 42, set by map arguments".
static int Logged(int seed, std::string_view whose) {
  Log(Format("[RunnerGameLifetime] This run is using the following {0}", Format(whose, seed)));
  return seed;
}

// An obstacle that harms over time without naming a hazard fills the meter of the land's own.
static void GiveHazardOfTheLand(Damage& damage) {
  const bool hasHazard = damage.MetaTags() & ElementalDamageHelper::GetAnyHazardMask();
  if (damage.DamageOverTime() && !hasHazard) damage.AddTag(DamageTags::ElementalHazardTag);
}

void RoadOfRun::SetupTrack(ITrackSystemGameStateProvider& game, IRunStatsProvider& stats) {
  // Frees the meshes of other lands; the new run begins in the land where the last one ended.
  if (renderer->Theme()) Mesh::KeepOnlyFormsFor(*renderer->Theme());
  ObstaclePartTemplate::PostProcessDamageFunction = &GiveHazardOfTheLand;
  // Must precede ChooseSeed, which reads orchestrator_ and configuration_. The road in turn must
  // exist before CreateGuards, which subscribes to its events.
  ChooseConfiguration();
  track_ = std::make_unique<EndlessRoad>(configuration_.get(), ChooseSeed(), game, stats);
  track_->ForceBuildTrackOnNextUpdate = ForceBuildTrackOnNextUpdate_;
  Log(Format("[RunnerGameLifetime] using orchestrator {0} and track system config {1}", orchestrator_->Name(),
             configuration_->Name()));
  try {
    CreateGuards();
  } catch (...) {  // the run begins without guards
    LogException(std::current_exception(), "Guards of the run");
    // CreateGuards makes the chaser first, so a failure may leave it without a director. Both are
    // dropped together because Update and ContinueAs test only guards_ before they use chaser_.
    guards_ = nullptr;
    chaser_ = nullptr;
  }
}

// The map's configuration, or else the default one. Both are copied, so that changes during the run end with it.
void RoadOfRun::ChooseConfiguration() {
  const ExplorationScoutRunnerArguments* const map = BlackBoard::ExplorationScoutRunnerArguments.get();
  const Ref<TrackSystemConfiguration> chosen =
      map && map->TrackSystemConfiguration ? map->TrackSystemConfiguration : TrackSystemConfig_;
  if (!chosen) {
    throw InvalidOperation(
        "Could not determine the track configuration to use: the run's driver needs one, or the black board.");
  }
  configuration_ = Copy(*chosen);
  // With a map the orchestrator gets a copy of its own, as StartWith writes into it. The map's
  // orchestrator is preferred, then that of the chosen configuration.
  if (map) {
    ownOrchestrator_ =
        Copy(map->TrackOrchestratorConfiguration ? *map->TrackOrchestratorConfiguration : *chosen->OrchestratorConfig);
    configuration_->OrchestratorConfig = ownOrchestrator_.get();
    if (map->OverrideConfigurationStart) StartWith(*ownOrchestrator_, *map);
  }
  // Read only now, so that it points to the run's own copy if one was made above.
  orchestrator_ = configuration_->OrchestratorConfig;
  ChooseTheme(configuration_->LayoutPlannerConfig);
}

int RoadOfRun::ChooseSeed() const {
  const auto& tools = BlackBoard::ExplorationRunnerDebugArguments;
  const auto& map = BlackBoard::ExplorationScoutRunnerArguments;
  // Zero is a valid seed and a negative number means no wish. With -1 from the tools and 7 from
  // the map, the run uses 7; with 0 from the tools, it uses 0.
  if (tools && tools->OverrideTrackSystemSeed >= 0) {
    return Logged(tools->OverrideTrackSystemSeed, "seed : {0}, set by debug arguments");
  }
  if (map && map->OverrideTrackSystemSeed >= 0) {
    return Logged(map->OverrideTrackSystemSeed, "seed : {0}, set by map arguments");
  }
  if (orchestrator_->HasTrackSystemSeedOverride) {
    return Logged(orchestrator_->TrackSystemSeed,
                  "seed : {0}, set by the track system configuration " + configuration_->Name());
  }
  return Logged(Random::FreshSeed(), "auto-generated seed : {0}");
}

// ---- during the run ----

bool RoadOfRun::Build() { return stands_ = stands_ || track_->Begin(); }

bool RoadOfRun::HasLanes() const { return track_->Objects().TrackTrackLanes2().DoesTheTrackHaveLanes(); }

bool RoadOfRun::IsStartDrawn() const {
  // The root is the first stretch of the layout. Until it has a segment whose merged parts are
  // done, the answer is false.
  const Ref<TrackSegment>& start = track_->Layout().Root()->Segment;
  const auto* const looks = start ? start->Owner().Find<engine::MergedParts>() : nullptr;
  return looks && looks->Done();
}

void RoadOfRun::Update(const RunnerPawnExtension& runner) {
  track_->Update();
  if (guards_) {
    chaser_->UpdateTick();
    guards_->UpdateTick();
  }
  FindStretchBelow(runner);
}

void RoadOfRun::FindStretchBelow(const RunnerPawnExtension& runner) {
  // With nothing below the runner the old value stays, so the end of a run can still name the
  // stretch he fell from.
  if (const Ref<TrackSegment> below = runner.GetCurrentTrackSegment()) lastStretch_ = below;
}

void RoadOfRun::ContinueAs(TrackOrchestratorConfiguration& next) {
  // Orchestrator() returns the new one from here on, so a death after the change is matched
  // against the new list of difficulties.
  orchestrator_ = &next;
  track_->System().ChangeTrackOrchestratorConfiguration(orchestrator_);
  if (guards_) {
    guards_->ChangeRoad(orchestrator_);
    chaser_->TakeSettingsOfRoad();
  }
  Log("[RunnerGameLifetime] the road goes on as " + next.Name());
}

void RoadOfRun::Clear() {
  // The guards go before the road. stands_ and lastStretch_ keep their values, while Here returns
  // null again.
  chaser_ = nullptr;
  guards_ = nullptr;
  track_ = nullptr;
}

std::shared_ptr<TrackLayoutNode> RoadOfRun::Here() const {
  return track_ ? track_->System().GetCurrentTrackNode() : nullptr;
}

// ---- guards ----

// Guards must exist before the first stretch is built, because stretches register places for guards.
void RoadOfRun::CreateGuards() {
  const Ref<const Enemies::EnemyGameplaySettings> danger = FallbackSettingsAssets::Or(SharedEnemySettings_);
  // Without settings both pointers stay null and no handlers are added, so the run goes on without
  // guards.
  if (!danger) return;
  chaser_ = std::make_unique<Enemies::ChaserGameplayManager>(ChaserPrefab_);
  guards_ = std::make_unique<Enemies::EnemyDirector>(danger, orchestrator_);
  guards_->PreloadEnemyPrefabs();
  // The handlers use guards_ and chaser_ without a test, so they are added only once both exist.
  // They capture `this`, so this object must stay where it is as long as the road can raise
  // events.
  track_->System().OnExperienceTransitioned.Add(
      [this](const IExperience& entered) { guards_->OnRunnerEnteredExperience(entered); });
  track_->System().OnSegmentTagsChanged.Add([this](const SegmentExperience& stretch) { CheckForChaseTags(stretch); });
}

void RoadOfRun::CheckForChaseTags(const SegmentExperience& stretch) {
  using Guards = Enemies::EnemyGameplayManager;
  // Read once, before the danger level changes. A stretch with both tags therefore either starts a
  // chase or ends one, but never does both in one call.
  const bool isChased = chaser_->ShouldChase();
  if (!isChased && stretch.TagsContains(BeginChaseTag_)) Guards::SetDangerLevelTo(chaser_->BeginChaseDangerLevel());
  if (isChased && stretch.TagsContains(EndChaseTag_)) Guards::SetDangerLevelTo(0);
}

}  // namespace Vantor
