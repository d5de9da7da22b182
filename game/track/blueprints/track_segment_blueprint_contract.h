#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/shared_part.h"
#include "framework/collections/weighted_list.h"
#include "game/track/blueprints/blueprint_contract_criteria.h"

namespace Ostrel::Nembra::RunnerMode {

class RuntimeTrackSegmentBlueprintContract;

// The conditions for a stretch at one place of the plan: it must meet every criterion.
class ITrackSegmentBlueprintContract {
 public:
  using Criteria = std::vector<std::shared_ptr<const BlueprintContractCriteria>>;

  static void Describe(TypeBuilder<ITrackSegmentBlueprintContract>& type);
  virtual ~ITrackSegmentBlueprintContract() = default;
  virtual const std::string& Name() const = 0;

  bool AllowDifficultyCriteria() const { return AllowDifficultyCriteria_; }
  const Criteria& BlueprintCriteria() const { return BlueprintCriteria_; }  // sorted by text
  TrackSegmentShape DetermineShape() const;  // throws InvalidOperation if no criterion has a shape
  struct CriteriaByType {
    Criteria Exact, BranchCount, HasExperienceTag, Generic;
  };
  CriteriaByType GetCriteriaByType() const;
  bool BlueprintSatisfiesContract(const TrackBlueprintTemplate& blueprint) const;
  bool HasPowers() const;
  void GetPowersForSegment(std::vector<int>& powerIds) const;  // appends them
  void AddCriteriaToContract(std::shared_ptr<const BlueprintContractCriteria> criteria);
  void AddExperienceTag(const Ref<Tag>& tag);
  std::shared_ptr<RuntimeTrackSegmentBlueprintContract> DeepCopy() const;  // runs add criteria only to copies
  std::string ToString() const;  // the criteria, then their hash codes

  bool HasSameCriteriaAs(const ITrackSegmentBlueprintContract& other) const;
  friend bool operator==(const ITrackSegmentBlueprintContract& a, const ITrackSegmentBlueprintContract& b) {
    return a.AllowDifficultyCriteria_ == b.AllowDifficultyCriteria_ && a.HasSameCriteriaAs(b);
  }
  int GetHashCode() const;  // equal for equal contracts
  static int GetListHashCode(const Criteria& criteria);

 protected:
  void SortCriteria();

  bool AllowDifficultyCriteria_ = true;  // whether the stretch must also carry the tag of the difficulty at its place
  Criteria BlueprintCriteria_;
};

// A contract from a data file.
class TrackSegmentBlueprintContract final : public DataAsset, public ITrackSegmentBlueprintContract {
 public:
  static Owned<TrackSegmentBlueprintContract> CreateInstanceWithCriteria(Criteria criteria);
  static Owned<TrackSegmentBlueprintContract> CreateContract(bool allowDifficultyCriteria);
  void OnLoad() override { SortCriteria(); }
  void CheckContent(const Reader& reader) const;
  const std::string& Name() const override { return DataAsset::Name(); }
};

// A contract that a run puts together.
class RuntimeTrackSegmentBlueprintContract final : public ITrackSegmentBlueprintContract {
 public:
  explicit RuntimeTrackSegmentBlueprintContract(std::string name = {}, bool allowDifficultyCriteria = true,
                                                Criteria criteria = {})
      : name_(std::move(name)) {
    AllowDifficultyCriteria_ = allowDifficultyCriteria;
    BlueprintCriteria_ = std::move(criteria);
    SortCriteria();
  }
  // Only this stretch satisfies it.
  static std::shared_ptr<RuntimeTrackSegmentBlueprintContract> Exactly(const Ref<TrackBlueprintTemplate>& stretch);
  const std::string& Name() const override { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }

 private:
  std::string name_;
};

struct TrackSegmentBlueprintContractWeightedListElement : WeightedListElement {
  Ref<TrackSegmentBlueprintContract> Contract;

  static void Describe(TypeBuilder<TrackSegmentBlueprintContractWeightedListElement>& type) {
    type.Base<WeightedListElement>().Field("Contract", &TrackSegmentBlueprintContractWeightedListElement::Contract);
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
