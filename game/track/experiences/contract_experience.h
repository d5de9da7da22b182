#pragma once
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/experiences/base_experience.h"

namespace Ostrel::Nembra::RunnerMode {

// The contracts to draw from at one difficulty.
struct BlueprintContractDifficultyCollection {
  Ref<Tag> Difficulty;
  WeightedList<TrackSegmentBlueprintContractWeightedListElement> Contracts;

  static void Describe(TypeBuilder<BlueprintContractDifficultyCollection>& type);
};

// Draws one contract from each collection of the difficulty, or one from the first collection if none has it, and
// appends them to `selected`.
using BlueprintContractsByDifficulty = std::vector<BlueprintContractDifficultyCollection>;
void SelectBlueprintContracts(const BlueprintContractsByDifficulty& from, const Ref<Tag>& difficulty,
                              IRandomNumberGenerator& random,
                              std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected);
// Draws from the first collection that serves the difficulty; null if none of its contracts has a weight.
std::shared_ptr<ITrackSegmentBlueprintContract> SelectBlueprintContract(const BlueprintContractsByDifficulty& from,
                                                                        const Ref<Tag>& difficulty,
                                                                        IRandomNumberGenerator& random);
std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleBlueprintContracts(
    const BlueprintContractsByDifficulty& from, const Ref<Tag>& difficulty);
void CheckBlueprintContracts(const BlueprintContractsByDifficulty& contracts, const Reader& reader);
// Adds the contract to the first collection of the difficulty, or to a new one if none has it.
void AddBlueprintContract(BlueprintContractsByDifficulty& to, Ref<TrackSegmentBlueprintContract> contract, float weight,
                          const Ref<Tag>& difficulty);

// An experience made during a run: a copy with another theme, one phase of a CompoundExperience, or a junction.
class RuntimeContractExperience final : public IExperience {
 public:
  RuntimeContractExperience(std::string name, ExperienceSettings settings, BlueprintContractsByDifficulty contracts,
                            Ref<const BaseExperience> source)
      : name_(std::move(name)), settings_(std::move(settings)), contracts_(std::move(contracts)), source_(source) {}
  // For junctions and other stretches that the road adds by itself.
  RuntimeContractExperience(std::string name, ExperienceSettings settings, Ref<TrackSegmentBlueprintContract> contract);

  const std::string& Name() const override { return name_; }
  void SetName(std::string name) override { name_ = std::move(name); }
  const ExperienceSettings& Settings() const override { return settings_; }
  ExperienceSettings& Settings() override { return settings_; }
  Ref<const BaseExperience> Source() const override { return source_; }
  void AddWeightedBlueprintContractByDifficulty(Ref<TrackSegmentBlueprintContract> contract, float weight,
                                                const Ref<Tag>& difficulty) {
    AddBlueprintContract(contracts_, contract, weight, difficulty);
  }
  void SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const override {
    SelectBlueprintContracts(contracts_, difficulty, random, selected);
  }
  std::shared_ptr<ITrackSegmentBlueprintContract> SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random) const {
    return SelectBlueprintContract(contracts_, difficulty, random);
  }
  std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                   Ref<RunnerMode::SegmentTheme> theme) const override;

 protected:
  const std::vector<std::unique_ptr<IExperienceExtension>>& AllExtensions() const override;

 private:
  std::string name_;
  ExperienceSettings settings_;
  BlueprintContractsByDifficulty contracts_;
  Ref<const BaseExperience> source_;
};

// The usual experience: draws a contract for each stretch.
class ContractExperience final : public BaseExperience {
 public:
  static void Describe(TypeBuilder<ContractExperience>& type);
  void CheckContent(const Reader& reader) const;

  const BlueprintContractsByDifficulty& Contracts() const { return Contracts_; }
  void AddWeightedBlueprintContractByDifficulty(Ref<TrackSegmentBlueprintContract> contract, float weight,
                                                const Ref<Tag>& difficulty) {
    AddBlueprintContract(Contracts_, contract, weight, difficulty);
  }
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleContracts(
      const Ref<Tag>& difficulty) const override {
    return PossibleBlueprintContracts(Contracts_, difficulty);
  }
  void SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const override {
    SelectBlueprintContracts(Contracts_, difficulty, random, selected);
  }
  std::shared_ptr<ITrackSegmentBlueprintContract> SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random) const {
    return SelectBlueprintContract(Contracts_, difficulty, random);
  }
  std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                   Ref<RunnerMode::SegmentTheme> theme) const override;

 private:
  BlueprintContractsByDifficulty Contracts_;  // the first collection serves all difficulties without one of their own
};

}  // namespace Ostrel::Nembra::RunnerMode
