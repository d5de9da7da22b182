#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "framework/collections/weighted_list.h"
#include "game/names.h"

namespace Vantor::Pets {

// A condition for a table of eggs.
class IPetEggDropTableCriteria {
 public:
  virtual ~IPetEggDropTableCriteria() = default;
  virtual bool Evaluate() const = 0;  // checks the current run
  // "distanceran" has metres as its value, "biome" parts of names of lands: "mossvale,sands". Blanks count as parts of
  // a name. Throws InvalidArgument for other ids.
  static std::unique_ptr<IPetEggDropTableCriteria> Parse(const std::string& criteriaID, const std::string& value);
};

struct PetEggDropTableInfoRaw {  // from live data
  struct WeightedEggSubtype {
    std::string EggID;
    float EggWeight = 0;

    static void Describe(TypeBuilder<WeightedEggSubtype>& type);
  };
  struct DropTableCriteria {
    std::string CriteriaID, Value;

    static void Describe(TypeBuilder<DropTableCriteria>& type);
  };
  std::string GroupID;
  float Weight = 0;
  std::string EggAssetPath;
  std::vector<WeightedEggSubtype> EggTypes;
  std::vector<DropTableCriteria> Criteria;

  static void Describe(TypeBuilder<PetEggDropTableInfoRaw>& type);
};

// A table from which an egg on the road, or the pet in an egg, is drawn.
class PetEggDropTable {
 public:
  explicit PetEggDropTable(const PetEggDropTableInfoRaw& info);

  const std::string& TableName() const { return TableName_; }
  float Weight() const { return Weight_; }  // relative to the other tables, for eggs on the road
  bool AllCriteriaMet() const;
  std::string GetRandomEggID(IRandomNumberGenerator& random) const;  // throws if the table is empty
  void GetEggAsset(std::function<void(SceneObject&)> onLoad) const;  // passes the prefab of the egg's look

 private:
  std::string TableName_, EggAssetPath_;
  float Weight_;
  WeightedList<StringWeightedListElement> EggEntries_;
  std::vector<std::shared_ptr<const IPetEggDropTableCriteria>> AllCriteria_;
};

// All tables of eggs from live data. Tables are shared, so one that is in use survives an update.
class PetEggDropTableCollection {
 public:
  using Table = std::shared_ptr<const PetEggDropTable>;
  using Shared = std::shared_ptr<const PetEggDropTableCollection>;

  static Task<Shared> GetOrCreateCollection();  // waits for live data only the first time
  static Task<> UpdateCollection();  // keeps the current tables if the new ones are missing or broken

  explicit PetEggDropTableCollection(const std::vector<PetEggDropTableInfoRaw>& tables);
  Table GetTableByName(std::string_view tableName) const;  // null if missing
  Table GetRandomTable() const;  // all with the same probability
  Table TryGetRandomDropTable() const;  // drawn by weight from the tables whose criteria are met; null if there is none

 private:
  std::vector<Table> AllDropTables_;
};
inline constinit PetEggDropTableCollection::Shared* petEggDropTables = nullptr;

}  // namespace Vantor::Pets
