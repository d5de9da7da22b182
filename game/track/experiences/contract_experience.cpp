/*
 * Draws, lists, checks and adds the weighted contracts of an experience, for assets and for the
 * experiences made during a run. The free functions work on a list of collections, and the classes
 * pass them their own list. CollectionsFor first narrows the list by difficulty, then a weighted
 * draw picks from each collection left. The results point to assets and own nothing, while a
 * runtime experience holds its own settings and contracts and borrows its extensions from its
 * source.
 */
#include "game/track/experiences/contract_experience.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

void BlueprintContractDifficultyCollection::Describe(TypeBuilder<BlueprintContractDifficultyCollection>& type) {
  type.Field("Difficulty", &BlueprintContractDifficultyCollection::Difficulty)
      .Field("Contracts", &BlueprintContractDifficultyCollection::Contracts);
}

// Gives null both when the weighted list yields no element and when the drawn element has no
// contract, so callers must expect null.
static std::shared_ptr<ITrackSegmentBlueprintContract> Draw(const BlueprintContractDifficultyCollection& collection,
                                                            IRandomNumberGenerator& random) {
  const auto* drawn = collection.Contracts.Get(random);
  return drawn && drawn->Contract ? ShareAsset(drawn->Contract.Get()) : nullptr;
}

std::shared_ptr<ITrackSegmentBlueprintContract> SelectBlueprintContract(const BlueprintContractsByDifficulty& from,
                                                                        const Ref<Tag>& difficulty,
                                                                        IRandomNumberGenerator& random) {
  return Draw(*CollectionsFor(from, difficulty).front(), random);
}

void SelectBlueprintContracts(const BlueprintContractsByDifficulty& from, const Ref<Tag>& difficulty,
                              IRandomNumberGenerator& random,
                              std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) {
  // Two collections for the same difficulty give two contracts, in list order. A draw without a
  // result still appends its null, so the number appended equals the number of collections.
  for (const auto* const collection : CollectionsFor(from, difficulty)) selected.push_back(Draw(*collection, random));
}

std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleBlueprintContracts(
    const BlueprintContractsByDifficulty& from, const Ref<Tag>& difficulty) {
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> possible;
  // CollectionsFor throws on an empty list; returning here lets a content check ask about an
  // unfinished asset.
  if (from.empty()) return possible;
  for (const auto* const collection : CollectionsFor(from, difficulty)) {
    for (const auto& element : collection->Contracts) {
      // Leaves out what can't be drawn. A contract that stands in two elements is listed twice.
      if (element.Contract && element.Weight > 0) possible.push_back(ShareAsset(element.Contract.Get()));
    }
  }
  return possible;
}

void CheckBlueprintContracts(const BlueprintContractsByDifficulty& contracts, const Reader& reader) {
  if (contracts.empty()) reader.Complain("there are none");
  for (std::size_t i = 0; i < contracts.size(); ++i) {
    const Reader inside = reader.Inside(std::to_string(i) + ".Contracts");
    if (contracts[i].Contracts.Count() == 0) inside.Complain("there are none");
    for (const auto& element : contracts[i].Contracts) {
      if (!element.Contract) inside.Complain("one has no Contract");
    }
  }
}

void AddBlueprintContract(BlueprintContractsByDifficulty& to, Ref<TrackSegmentBlueprintContract> contract, float weight,
                          const Ref<Tag>& difficulty) {
  auto collection = std::ranges::find(to, difficulty, &BlueprintContractDifficultyCollection::Difficulty);
  // Inserting can move the elements and invalidate the old iterator, so the one that insert
  // returns is used from here on.
  if (collection == to.end()) collection = to.insert(to.end(), {.Difficulty = difficulty});
  collection->Contracts.Add({{weight}, contract});
}

RuntimeContractExperience::RuntimeContractExperience(std::string name, ExperienceSettings settings,
                                                     Ref<TrackSegmentBlueprintContract> contract)
    : name_(std::move(name)), settings_(std::move(settings)) {
  // Only this constructor sets the flag, and it leaves source_ null; theme copies and phases of
  // assets come through the other one.
  SetGeneratedAtRuntime(true);
  contracts_.push_back({.Contracts = {{{}, contract}}});
}

std::shared_ptr<IExperience> RuntimeContractExperience::CreateCopyWithTheme(std::string themeAddressable,
                                                                            Ref<RunnerMode::SegmentTheme> theme) const {
  // Copies the whole object first, so that the name, the contracts, the source and the runtime
  // flag carry over and the original keeps its theme.
  auto copy = std::make_shared<RuntimeContractExperience>(*this);
  copy->settings_.SegmentThemeAddressable = std::move(themeAddressable);
  copy->settings_.Theme = theme;
  return copy;
}

const std::vector<std::unique_ptr<IExperienceExtension>>& RuntimeContractExperience::AllExtensions() const {
  // The caller gets a reference, so the empty list must outlast the call. Extensions sit in unique
  // pointers and can't be copied along, hence the detour to the source asset.
  static const std::vector<std::unique_ptr<IExperienceExtension>> none;
  return source_ ? source_->AllExtensions() : none;
}

void ContractExperience::Describe(TypeBuilder<ContractExperience>& type) {
  type.Base<BaseExperience>().Field("Contracts", &ContractExperience::Contracts_);
}

void ContractExperience::CheckContent(const Reader& reader) const {
  BaseExperience::CheckContent(reader);
  CheckBlueprintContracts(Contracts_, reader.Inside("Contracts"));
}

std::shared_ptr<IExperience> ContractExperience::CreateCopyWithTheme(std::string themeAddressable,
                                                                     Ref<RunnerMode::SegmentTheme> theme) const {
  // The temporary copies the asset's data, and its own CreateCopyWithTheme then changes a second
  // copy, so the shared asset stays as it is.
  return RuntimeContractExperience(Name(), Settings_, Contracts_, this)
      .CreateCopyWithTheme(std::move(themeAddressable), theme);
}

}  // namespace Ostrel::Nembra::RunnerMode
