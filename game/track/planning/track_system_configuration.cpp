/*
 * Ties the settings of the road to the field names in their data, checks them after reading and
 * answers questions about them. The Describe functions pair names with members, and the
 * CheckContent functions report gaps through the reader, under the field concerned. The check of a
 * whole system goes furthest: it gathers the experiences and difficulties that its road can use
 * and looks for a stretch that fits each of their contracts. Which sequence drives a road is
 * decided in one place, Instigator, on which both the checks and the gathering rely. The
 * collections at the end find a configuration by its id, or fall back to their default.
 */
#include "game/track/planning/track_system_configuration.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/text/text.h"
#include "game/enemies/game_escalation_data.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/experiences/linear_experience_sequence.h"
#include "game/track/planning/transitions/base_transition_planner.h"
#include "game/track/runner/acceleration_settings.h"

namespace Ostrel::Nembra::RunnerMode {

namespace {

using J = JunctionSettings;
// Pairs the name of each contract in the data with its member, so that both checks of junctions
// walk the same list. A contract added to JunctionSettings must be entered here too, or neither
// check will notice that it is missing or that no stretch fits it.
constexpr std::pair<const char*, Ref<TrackSegmentBlueprintContract> J::*> JunctionContracts[] = {
    {"TwoWayJunctionBlueprintContract", &J::TwoWayJunctionBlueprintContract},
    {"TwoWay90JunctionBlueprintContract", &J::TwoWay90JunctionBlueprintContract},
    {"TwoWayJunctionLShapeLeftBlueprintContract", &J::TwoWayJunctionLShapeLeftBlueprintContract},
    {"TwoWayJunctionLShapeRightBlueprintContract", &J::TwoWayJunctionLShapeRightBlueprintContract},
    {"ThreeWayJunctionBlueprintContract", &J::ThreeWayJunctionBlueprintContract},
    {"PerpendicularTurnLeftBlueprintContract", &J::PerpendicularTurnLeftBlueprintContract},
    {"PerpendicularTurnRightBlueprintContract", &J::PerpendicularTurnRightBlueprintContract},
    {"TransitionInBlueprintContract", &J::TransitionInBlueprintContract},
    {"TransitionOutBlueprintContract", &J::TransitionOutBlueprintContract}};

// The caller works out `wrong` before the call, so that expression must itself cope with null
// references.
void Complain(const Reader& reader, bool wrong, const char* field, const char* what) {
  if (wrong) reader.Inside(field).Complain(what);
}

// `idOf` names the member that holds the id, which lets both collections share this search. Case
// doesn't matter, so "Harbour" finds "harbour"; empty entries are skipped, and of two entries with
// the same id the first wins. Without a match the default is returned, which is null if the data
// has none.
template <class T>
Ref<T> FindById(const std::vector<Ref<T>>& all, std::string T::*idOf, const std::string& id, const Ref<T>& byDefault) {
  for (const Ref<T>& one : all) {
    if (one && EqualsIgnoringCase((*one).*idOf, id)) return one;
  }
  LogError("[TrackOrchestratorConfigurationCollection] Did not contain orchestrator configuration with id " + id +
           ", use default orchestrator instead");
  return byDefault;
}

}  // namespace

void JunctionBufferConfiguration::Describe(TypeBuilder<JunctionBufferConfiguration>& type) {
  type.Field("UseBufferSegments", &JunctionBufferConfiguration::UseBufferSegments)
      .Field("BufferBlueprintContract", &JunctionBufferConfiguration::BufferBlueprintContract)
      .Field("DifficultiesToIgnore", &JunctionBufferConfiguration::DifficultiesToIgnore);
}

void TrackOrchestratorConfiguration::Describe(TypeBuilder<TrackOrchestratorConfiguration>& type) {
  using C = TrackOrchestratorConfiguration;
  // The names are those used in the data, so renaming a member must leave its string alone.
  // GameEscalationData is bound to the member with the underscore, because the plain name belongs
  // to the accessor that fills it on demand.
  type.Field("TrackID", &C::TrackID)
      .Field("StartingAreaLength", &C::StartingAreaLength)
      .Field("StartingExperience", &C::StartingExperience)
      .Field("EndingExperience", &C::EndingExperience)
      .Field("GenerateExperienceSequence", &C::GenerateExperienceSequence)
      .Field("ExperienceSequence", &C::ExperienceSequence)
      .Field("GeneratorConfiguration", &C::GeneratorConfiguration, "ExperienceSequenceGeneratorConfiguration")
      .Field("EndBehaviour", &C::EndBehaviour)
      .Field("GenerationLength", &C::GenerationLength)
      .Field("SegmentThemeAddressable", &C::SegmentThemeAddressable)
      .Field("PlanTransition", &C::PlanTransition, "PlanTransitions")
      .Field("MinDistanceBetweenTransitions", &C::MinDistanceBetweenTransitions)
      .Field("TransitionPlanner", &C::TransitionPlanner)
      .Field("GenerateNonChoiceJunction", &C::GenerateNonChoiceJunction)
      .Field("Junctions", &C::Junctions)
      .Field("JunctionBufferConfiguration", &C::JunctionBufferConfiguration)
      .Field("DifficultySequence", &C::DifficultySequence)
      .Field("DefaultDifficulty", &C::DefaultDifficulty)
      .Field("DefaultPowers", &C::DefaultPowers, "DefaultPowersTable")
      .Field("DistanceBetweenPowerPickupSegments", &C::DistanceBetweenPowerPickupSegments)
      .Field("ChanceToSpawnPowerPickup", &C::ChanceToSpawnPowerPickup)
      .Field("HasTrackSystemSeedOverride", &C::HasTrackSystemSeedOverride)
      .Field("TrackSystemSeed", &C::TrackSystemSeed)
      .Field("AccelerationSettings", &C::AccelerationSettings)
      .Field("GameEscalationData", &C::GameEscalationData_)
      .Field("Extensions", &C::Extensions);
}

// Asks for a setting just where another one makes it necessary: a starting area of 50 metres needs
// a StartingExperience, one of 0 metres doesn't.
void TrackOrchestratorConfiguration::CheckContent(const Reader& reader) const {
  // Names the field that the switch selects. A sequence from a data file doesn't help while
  // GenerateExperienceSequence is on, because Instigator ignores it then.
  Complain(reader, !Instigator(), GenerateExperienceSequence ? "GeneratorConfiguration" : "ExperienceSequence",
           "there is none");
  Complain(reader, StartingAreaLength > 0 && !StartingExperience, "StartingExperience", "the starting area has none");
  Complain(reader, RunHasEnding() && !EndingExperience, "EndingExperience", "the run ends, but has none");
  Complain(reader, PlanTransition && !TransitionPlanner, "TransitionPlanner", "there is none to plan transitions");
  Complain(reader, !DifficultySequence && !DefaultDifficulty, "DifficultySequence", "there is none, nor a default");
  Complain(reader,
           JunctionBufferConfiguration.UseBufferSegments && !JunctionBufferConfiguration.BufferBlueprintContract,
           "JunctionBufferConfiguration.BufferBlueprintContract", "there is none");
  // Without transitions and without forks or bends between them, the contracts may stay empty. If
  // either is switched on, the whole table is required, even for shapes that the road may not come
  // to use.
  if (!PlanTransition && !GenerateNonChoiceJunction) return;
  const Reader junctions = reader.Inside("Junctions");
  for (const auto& [name, contract] : JunctionContracts)
    Complain(junctions, !(Junctions.*contract), name, "there is none");
}

// Without a sequence the result still has one entry, the default, which may be null. Loops over
// the difficulties thus run at least once for such a road, and CheckThatStretchesFit takes null to
// mean that no tag is needed.
std::vector<Ref<Tag>> TrackOrchestratorConfiguration::AllDifficulties() const {
  return DifficultySequence ? DifficultySequence->AllDifficulties() : std::vector{DefaultDifficulty};
}

// Carries over the starting length, the source of experiences, the difficulty sequence, the powers
// and the seed. The rest of the target stays its own, among it TrackID, the starting and ending
// experiences, the transitions, the junctions and DefaultDifficulty. A new field isn't copied
// until it is added here.
void TrackOrchestratorConfiguration::CopyTo(TrackOrchestratorConfiguration& target) const {
  target.StartingAreaLength = StartingAreaLength;
  // The switch goes along with both possible sources, so that Instigator gives the same answer for
  // the target as for this configuration.
  target.GenerateExperienceSequence = GenerateExperienceSequence;
  target.ExperienceSequence = ExperienceSequence;
  target.GeneratorConfiguration = GeneratorConfiguration;
  target.DifficultySequence = DifficultySequence;
  target.DefaultPowers = DefaultPowers;
  target.DistanceBetweenPowerPickupSegments = DistanceBetweenPowerPickupSegments;
  target.ChanceToSpawnPowerPickup = ChanceToSpawnPowerPickup;
  // The switch and the seed belong together: copying one alone could pair the override with the
  // target's old seed.
  target.HasTrackSystemSeedOverride = HasTrackSystemSeedOverride;
  target.TrackSystemSeed = TrackSystemSeed;
}

// Returns the data that was assigned, or makes its own at the first call and returns the same
// object from then on. This is why the method can't be const.
Ref<Vantor::Enemies::GameEscalationData> TrackOrchestratorConfiguration::GameEscalationData() {
  if (!GameEscalationData_) {
    Owned<Vantor::Enemies::GameEscalationData> made = Make<Vantor::Enemies::GameEscalationData>();
    made->Initialize();
    // The reference must be taken before the move, which leaves `made` empty. ownEscalationData_
    // then keeps the object alive for as long as this configuration exists.
    GameEscalationData_ = made.get();
    ownEscalationData_ = std::move(made);
  }
  return GameEscalationData_;
}

// The switch alone decides. If the selected source is missing, the result is null, even when the
// other one is set; CheckContent reports that case.
Ref<BaseExperienceInstigator> TrackOrchestratorConfiguration::Instigator() const {
  if (GenerateExperienceSequence) return GeneratorConfiguration;
  return ExperienceSequence;
}

// Collects the sequences first and then their experiences, into one list that they share.
// CheckThatStretchesFit relies on it, so an experience that is left out here would go unchecked.
std::vector<Ref<BaseExperience>> TrackOrchestratorConfiguration::GetAllReferencedExperiences() const {
  std::vector<Ref<BaseExperienceInstigator>> instigators;
  // A planner that is set while PlanTransition is off adds nothing, because the road won't lead
  // into its sequences.
  if (PlanTransition && TransitionPlanner) TransitionPlanner->GetAllReferencedInstigators(instigators);
  // The planner may have named the road's own sequence already, for instance for a way that leads
  // back to it; AddOnce keeps it from being listed twice.
  AddOnce(instigators, Instigator());
  std::vector<Ref<BaseExperience>> experiences;
  AddOnce(experiences, StartingExperience);
  AddOnce(experiences, EndingExperience);
  for (const auto& instigator : instigators) instigator->GetAllReferencedExperiences(experiences);
  return experiences;
}

void TrackSystemConfigurationHeader::Describe(TypeBuilder<TrackSystemConfigurationHeader>& type) {
  type.Field("Asset", &TrackSystemConfigurationHeader::Asset_);
}
void TrackSystemConfigurationHeader::SetAsset(std::string address) {
  // Assigning the same address again must not call OnAssetAssigned, which is meant for a real
  // change.
  if (address == Asset_) return;
  Asset_ = std::move(address);
  // Comes after the assignment, so that it finds the new address in Asset_.
  OnAssetAssigned();
}
void TrackSystemConfigurationHeader::CheckContent(const Reader& reader) const {
  // Asks just whether the asset exists. Its content isn't looked at here.
  Complain(reader, !assets->Exists(Asset_), "Asset", "no such asset");
}

void TrackLayoutPlannerConfiguration::Describe(TypeBuilder<TrackLayoutPlannerConfiguration>& type) {
  type.Field("OverrideTheme", &TrackLayoutPlannerConfiguration::OverrideTheme)
      .Field("OverrideSegmentThemeRef", &TrackLayoutPlannerConfiguration::OverrideSegmentThemeRef)
      .Field("MetersOfSafeAreaAtStartOfTrack", &TrackLayoutPlannerConfiguration::MetersOfSafeAreaAtStartOfTrack);
}

void TrackSystemConfiguration::Describe(TypeBuilder<TrackSystemConfiguration>& type) {
  using C = TrackSystemConfiguration;
  type.Field("SystemID", &C::SystemID)
      .Field("Header", &C::Header)
      .Field("OrchestratorConfig", &C::OrchestratorConfig)
      .Field("LayoutPlannerConfig", &C::LayoutPlannerConfig)
      .Field("BlueprintTemplates", &C::BlueprintTemplates)
      .Field("DefaultTemplate", &C::DefaultTemplate)
      .Field("StartingPosition", &C::StartingPosition)
      .Field("MinimumDistanceAheadToEnsure", &C::MinimumDistanceAheadToEnsure, "MinimumDistanceToEnsure")
      .Field("MinimumDistanceAheadToPlan", &C::MinimumDistanceAheadToPlan)
      .Field("MinimumNumberOfSegmentAheadToEnsure", &C::MinimumNumberOfSegmentAheadToEnsure);
}

void TrackSystemConfiguration::OnLoad() {
  // A stretch that is named twice would be drawn twice as often. Copies of a configuration have the twins already.
  std::vector<Ref<TrackBlueprintTemplate>> all;
  // The first pass drops repeated names and the second adds the twins behind them: A, B, A becomes
  // A, B and then A, B, twin of A, twin of B.
  for (const Ref<TrackBlueprintTemplate>& stretch : BlueprintTemplates) AddOnce(all, stretch);
  // Walks over a copy, because AddOnce lengthens `all`, and growing a vector during a loop over it
  // would invalidate the loop's iterators.
  for (const Ref<TrackBlueprintTemplate>& stretch : std::vector(all)) AddOnce(all, stretch->Twin());
  BlueprintTemplates = std::move(all);
}

// Tries each combination of difficulty, experience and contract, so that a gap shows up when the
// data is checked and not in the middle of a run. With 3 difficulties and 4 experiences of 2
// contracts each, that makes 24 searches through the templates, plus one for each junction
// contract that is set. OrchestratorConfig must not be null.
void TrackSystemConfiguration::CheckThatStretchesFit(const Reader& reader) const {
  const auto check = [&](const ITrackSegmentBlueprintContract& contract, const Ref<Tag>& difficulty) {
    // The tag counts just where the contract allows difficulty as a criterion and there is a
    // difficulty. Otherwise the contract alone decides.
    const bool needsTag = contract.AllowDifficultyCriteria() && difficulty;
    const auto fits = [&](const Ref<TrackBlueprintTemplate>& stretch) {
      return contract.BlueprintSatisfiesContract(*stretch) &&
             (!needsTag || stretch->Experience().TagsContains(difficulty));
    };
    // One fitting stretch is enough, though the road will then repeat it wherever this contract is
    // asked for.
    if (std::ranges::any_of(BlueprintTemplates, fits)) return;
    reader.Complain("none fits the contract " + contract.Name() + (needsTag ? " at " + difficulty->Name() : ""));
  };
  const TrackOrchestratorConfiguration& road = *OrchestratorConfig;
  for (const auto& difficulty : road.AllDifficulties()) {
    for (const Ref<BaseExperience>& experience : road.GetAllReferencedExperiences()) {
      // The contracts are asked for anew at each difficulty, because an experience may offer
      // others there.
      for (const auto& contract : experience->PossibleContracts(difficulty)) check(*contract, difficulty);
    }
  }
  // Junctions are checked once and without a difficulty, so their stretches need no tag. Empty
  // contracts are passed over here; the road's own CheckContent reports them if the road needs
  // them.
  for (const auto& [name, contract] : JunctionContracts) {
    if (road.Junctions.*contract) check(*(road.Junctions.*contract), nullptr);
  }
}

void TrackSystemConfiguration::CheckContent(const Reader& reader) const {
  Complain(reader, !OrchestratorConfig, "OrchestratorConfig", "there is none");
  Complain(reader, BlueprintTemplates.empty(), "BlueprintTemplates", "there are none");
  // The guard is needed because the check dereferences the configuration, and the complaint above
  // doesn't stand in for it. Gaps are reported under BlueprintTemplates, where a stretch would
  // have to be added.
  if (OrchestratorConfig) CheckThatStretchesFit(reader.Inside("BlueprintTemplates"));
  // The test for null comes first, so that the shape is read from an existing template.
  Complain(reader, !DefaultTemplate || DefaultTemplate->Experience().Shape() != TrackSegmentShape::Straight,
           "DefaultTemplate", "it must be a straight stretch");
}

void TrackOrchestratorConfigurationCollection::Describe(TypeBuilder<TrackOrchestratorConfigurationCollection>& type) {
  type.Field("DefaultOrchestrator", &TrackOrchestratorConfigurationCollection::DefaultOrchestrator_)
      .Field("Orchestrators", &TrackOrchestratorConfigurationCollection::Orchestrators_);
}
// Returns the entry whose TrackID matches `id`; the default comes into play when there is no such
// entry.
Ref<TrackOrchestratorConfiguration> TrackOrchestratorConfigurationCollection::GetDefaultOrchestrator(
    const std::string& id) const {
  return FindById(Orchestrators_, &TrackOrchestratorConfiguration::TrackID, id, DefaultOrchestrator_);
}

void TrackSystemConfigurationCollection::Describe(TypeBuilder<TrackSystemConfigurationCollection>& type) {
  type.Field("DefaultSystem", &TrackSystemConfigurationCollection::DefaultSystem_)
      .Field("Systems", &TrackSystemConfigurationCollection::Systems_);
}
// Works like GetDefaultOrchestrator, but matches by SystemID. An unknown id is logged and doesn't
// stop the caller, who gets the default system.
Ref<TrackSystemConfiguration> TrackSystemConfigurationCollection::GetDefaultSystem(const std::string& id) const {
  return FindById(Systems_, &TrackSystemConfiguration::SystemID, id, DefaultSystem_);
}

}  // namespace Ostrel::Nembra::RunnerMode
