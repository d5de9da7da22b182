#pragma once
#include <limits>

#include "game/track/experiences/contract_experience.h"

namespace Ostrel::Nembra::RunnerMode {

// An experience whose first and last stretch have contracts of their own.
class CompoundExperience final : public BaseExperience {
 public:
  static void Describe(TypeBuilder<CompoundExperience>& type);
  void CheckContent(const Reader& reader) const;

  // Its place in a sequence says how long it lasts.
  float MinimumLength() const override { return 32; }
  float MaximumLength() const override { return std::numeric_limits<float>::max(); }
  const Ref<TrackSegmentBlueprintContract>& StartingContract() const { return StartingContract_; }
  const BlueprintContractsByDifficulty& Contracts() const { return Contracts_; }  // between the first and the last
  const Ref<TrackSegmentBlueprintContract>& EndingContract() const { return EndingContract_; }
  std::shared_ptr<IExperience> GetExperienceWithStartingContract() const { return Phase("_Start", StartingContract_); }
  std::shared_ptr<IExperience> GetExperienceWithEndingContract() const { return Phase("_End", EndingContract_); }
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleContracts(
      const Ref<Tag>& difficulty) const override;
  void SelectBlueprintContractByDifficulty(  // for the stretches between the first and the last one
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const override {
    SelectBlueprintContracts(Contracts_, difficulty, random, selected);
  }
  std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                   Ref<RunnerMode::SegmentTheme> theme) const override;

 private:
  std::shared_ptr<IExperience> Phase(const std::string& suffix, Ref<TrackSegmentBlueprintContract> contract) const;

  Ref<TrackSegmentBlueprintContract> StartingContract_;
  BlueprintContractsByDifficulty Contracts_;
  Ref<TrackSegmentBlueprintContract> EndingContract_;
};

}  // namespace Ostrel::Nembra::RunnerMode
