#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/routines/task.h"
#include "framework/collections/weighted_list.h"
#include "game/names.h"

namespace Vantor::Pets {

// When a table of eggs is in question.
class IPetEggDropTableCriteria {
 public:
  virtual ~IPetEggDropTableCriteria() = default;
  virtual bool Evaluate() const = 0;  // of the run right now
  // "distanceran": metres; "biome": parts of names of lands, between commas. Throws InvalidArgument for other ids.
  static std::unique_ptr<IPetEggDropTableCriteria> Parse(const std::string& criteriaID, const std::string& value);
};

struct PetEggDropTableInfoRaw {  // as live data has it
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

// What an egg on the road may be, or what hatches from one.
class PetEggDropTable {
 public:
  explicit PetEggDropTable(const PetEggDropTableInfoRaw& info);

  const std::string& TableName() const { return TableName_; }
  float Weight() const { return Weight_; }  // against the other tables, when an egg is laid onto the road
  bool AllCriteriaMet() const;
  std::string GetRandomEggID(IRandomNumberGenerator& random) const;  // throws when there is none to draw
  void GetEggAsset(std::function<void(SceneObject&)> onLoad) const;  // the template of how it looks

 private:
  std::string TableName_, EggAssetPath_;
  float Weight_;
  WeightedList<StringWeightedListElement> EggEntries_;
  std::vector<std::shared_ptr<const IPetEggDropTableCriteria>> AllCriteria_;
};

// All tables of eggs, from live data. Whoever holds a table keeps it when newer ones come.
class PetEggDropTableCollection {
 public:
  using Table = std::shared_ptr<const PetEggDropTable>;
  using Shared = std::shared_ptr<const PetEggDropTableCollection>;

  static Task<Shared> GetOrCreateCollection();  // waits for live data only the first time
  static Task<> UpdateCollection();  // what cannot be had or read changes nothing

  explicit PetEggDropTableCollection(const std::vector<PetEggDropTableInfoRaw>& tables);
  Table GetTableByName(std::string_view tableName) const;  // null when there is none
  Table GetRandomTable() const;  // each as likely as the others
  Table TryGetRandomDropTable() const;  // by weight, of those in question now; null when none is

 private:
  std::vector<Table> AllDropTables_;
};
inline constinit PetEggDropTableCollection::Shared* petEggDropTables = nullptr;

}  // namespace Vantor::Pets
