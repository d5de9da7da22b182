/*
 * Builds drop tables for pet eggs from live data and draws tables and eggs from them.
 * UpdateCollection fetches the raw groups, and the collection's constructor turns them into
 * tables, whose criteria Parse makes from text. The result sits behind petEggDropTables, which
 * must point to a holder before the static functions run, since both dereference it. An update
 * puts a new collection there and leaves the old one unchanged.
 */
#include "game/pets/pet_egg_drop_tables.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/files/addressable_asset_loading_helper.h"
#include "framework/json/fetch_flag.h"
#include "framework/random/random_utilities.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Pets {
namespace {

// Met from the given distance on: at 500, a runner who has run 500 metres passes and one at 499
// does not. Without a runner it is not met.
struct DistanceCriteria final : IPetEggDropTableCriteria {
  explicit DistanceCriteria(float distance) : Distance(distance) {}
  bool Evaluate() const override {
    const RunnerPawnExtension* const pawn = IRunnerGameLifetime::ActiveInstancePawn();
    return pawn && pawn->TotalDistanceRan() >= Distance;
  }
  float Distance;  // metres
};

struct BiomeCriteria final : IPetEggDropTableCriteria {
  explicit BiomeCriteria(std::vector<std::string> biomes) : Biomes(std::move(biomes)) {}
  bool Evaluate() const override {
    const auto* const run = IRunnerGameLifetime::ActiveInstance();
    const auto node = run ? run->GetCurrentTrackLayoutNode() : nullptr;
    const Ref<SegmentTheme> theme = node ? node->Theme() : nullptr;
    // One matching part is enough, and it may stand anywhere in the name: "sands" fits a theme
    // named "redsands". Empty parts are skipped, because an empty text is contained in any name.
    return theme && std::ranges::any_of(Biomes, [&](const std::string& biome) {
             return !biome.empty() && Contains(theme->Name(), biome);
           });
  }
  std::vector<std::string> Biomes;
};

}  // namespace

// Ids are compared without regard to case, so "DistanceRan" works too. An unknown id or a distance
// that is not a number throws, which ends the constructor of the table being built.
std::unique_ptr<IPetEggDropTableCriteria> IPetEggDropTableCriteria::Parse(const std::string& criteriaID,
                                                                          const std::string& value) {
  if (EqualsIgnoringCase(criteriaID, "distanceran")) {
    const auto distance = ParseNumber<float>(value);
    if (!distance) throw FormatError("Not a distance: " + value);
    return std::make_unique<DistanceCriteria>(*distance);
  }
  if (EqualsIgnoringCase(criteriaID, "biome")) return std::make_unique<BiomeCriteria>(Split(value, ","));
  throw InvalidArgument(criteriaID + " does not have a IPetEggDropTableCriteria criteria");
}

void PetEggDropTableInfoRaw::WeightedEggSubtype::Describe(TypeBuilder<WeightedEggSubtype>& type) {
  type.Field("EggID", &WeightedEggSubtype::EggID).Field("EggWeight", &WeightedEggSubtype::EggWeight);
}
void PetEggDropTableInfoRaw::DropTableCriteria::Describe(TypeBuilder<DropTableCriteria>& type) {
  type.Field("CriteriaID", &DropTableCriteria::CriteriaID).Field("Value", &DropTableCriteria::Value);
}
void PetEggDropTableInfoRaw::Describe(TypeBuilder<PetEggDropTableInfoRaw>& type) {
  type.Field("GroupID", &PetEggDropTableInfoRaw::GroupID)
      .Field("Weight", &PetEggDropTableInfoRaw::Weight)
      .Field("EggAssetPath", &PetEggDropTableInfoRaw::EggAssetPath)
      .Field("EggTypes", &PetEggDropTableInfoRaw::EggTypes)
      .Field("Criteria", &PetEggDropTableInfoRaw::Criteria);
}

PetEggDropTable::PetEggDropTable(const PetEggDropTableInfoRaw& info)
    : TableName_(info.GroupID), EggAssetPath_(info.EggAssetPath), Weight_(info.Weight) {
  for (const auto& egg : info.EggTypes) EggEntries_.Add({{egg.EggWeight}, egg.EggID});
  for (const auto& criteria : info.Criteria) {
    AllCriteria_.push_back(IPetEggDropTableCriteria::Parse(criteria.CriteriaID, criteria.Value));
  }
}

// A table without criteria passes, since all_of is true for an empty list.
bool PetEggDropTable::AllCriteriaMet() const {
  return std::ranges::all_of(AllCriteria_, [](const auto& criteria) { return criteria->Evaluate(); });
}

std::string PetEggDropTable::GetRandomEggID(IRandomNumberGenerator& random) const {
  if (const auto* egg = EggEntries_.Get(random)) return egg->StringValue;
  throw InvalidOperation("There is no egg in the drop table " + TableName_);
}

// The load may end after the caller has changed or gone, so onLoad has to check its own state
// first, as the one in PetEggPickup does.
void PetEggDropTable::GetEggAsset(std::function<void(SceneObject&)> onLoad) const {
  AddressableAssetLoadingHelper::LoadAs<SceneObject>(EggAssetPath_, std::move(onLoad));
}

// The empty collection returned after a failed fetch is not stored, so the next call fetches
// again.
Task<PetEggDropTableCollection::Shared> PetEggDropTableCollection::GetOrCreateCollection() {
  if (!*petEggDropTables) co_await UpdateCollection();
  if (*petEggDropTables) co_return *petEggDropTables;
  co_return std::make_shared<const PetEggDropTableCollection>(std::vector<PetEggDropTableInfoRaw>());
}

Task<> PetEggDropTableCollection::UpdateCollection() {
  const auto tables = co_await FetchFlag<std::vector<PetEggDropTableInfoRaw>>("RavAdod-PetEggDropTables");
  if (tables) *petEggDropTables = std::make_shared<const PetEggDropTableCollection>(*tables);
}

PetEggDropTableCollection::PetEggDropTableCollection(const std::vector<PetEggDropTableInfoRaw>& tables) {
  for (const PetEggDropTableInfoRaw& info : tables) {
    // Caught per table, so that one bad criterion costs only its own table and not the whole
    // collection.
    try {
      AllDropTables_.push_back(std::make_shared<const PetEggDropTable>(info));
    } catch (const std::exception& error) {
      LogError("The egg table " + info.GroupID + " is left out. " + error.what());
    }
  }
}

PetEggDropTableCollection::Table PetEggDropTableCollection::GetTableByName(std::string_view tableName) const {
  for (const Table& table : AllDropTables_) {
    if (table->TableName() == tableName) return table;
  }
  return nullptr;
}

// Weights and criteria play no part here, so this can return a table that TryGetRandomDropTable
// would skip.
PetEggDropTableCollection::Table PetEggDropTableCollection::GetRandomTable() const {
  return AllDropTables_.empty() ? nullptr : RandomUtilities::GetRandomItem(AllDropTables_);
}

// Weighted reservoir sampling: each table replaces the drawn one with the probability weight / sum of weights so far.
PetEggDropTableCollection::Table PetEggDropTableCollection::TryGetRandomDropTable() const {
  Table drawn;
  float total = 0;
  for (const Table& table : AllDropTables_) {
    // Skipped before total grows, so that a refused table does not lower the chances of the
    // others.
    if (table->Weight() <= 0 || !table->AllCriteriaMet()) continue;
    total += table->Weight();
    // With weights 1 and 3, the first table is drawn at total 1, since no value up to 1 exceeds
    // its weight. At total 4 the second replaces it for values up to 3, so with probability 3/4,
    // and the first stays with 1/4.
    if (RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(total) <= table->Weight()) drawn = table;
  }
  return drawn;
}

}  // namespace Vantor::Pets
