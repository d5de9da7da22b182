/*
 * Reads and checks an experience with a starting contract, a middle list drawn by difficulty and
 * an ending contract, and turns its parts into separate runtime experiences. Phase wraps the first
 * or the last contract, while CreateCopyWithTheme takes only the middle list. Each result names
 * this asset as its source and so finds its extensions there.
 */
#include "game/track/experiences/compound_experience.h"

namespace Ostrel::Nembra::RunnerMode {

void CompoundExperience::Describe(TypeBuilder<CompoundExperience>& type) {
  type.Base<BaseExperience>()
      .Field("StartingContract", &CompoundExperience::StartingContract_)
      .Field("Contracts", &CompoundExperience::Contracts_)
      .Field("EndingContract", &CompoundExperience::EndingContract_);
}

void CompoundExperience::CheckContent(const Reader& reader) const {
  BaseExperience::CheckContent(reader);
  CheckBlueprintContracts(Contracts_, reader.Inside("Contracts"));
  if (!StartingContract_) reader.Inside("StartingContract").Complain("there is none");
  if (!EndingContract_) reader.Inside("EndingContract").Complain("there is none");
}

std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> CompoundExperience::PossibleContracts(
    const Ref<Tag>& difficulty) const {
  auto possible = PossibleBlueprintContracts(Contracts_, difficulty);
  // These two don't depend on the difficulty, so they skip the filter by difficulty and weight
  // that the middle list went through.
  for (const auto& contract : {StartingContract_, EndingContract_}) {
    if (contract) possible.push_back(ShareAsset<ITrackSegmentBlueprintContract>(contract.Get()));
  }
  return possible;
}

std::shared_ptr<IExperience> CompoundExperience::Phase(const std::string& suffix,
                                                       Ref<TrackSegmentBlueprintContract> contract) const {
  // The single collection names no difficulty and still serves all of them, because CollectionsFor
  // falls back to the first collection when none matches.
  BlueprintContractsByDifficulty contracts{{.Contracts = {{{}, contract}}}};
  return std::make_shared<RuntimeContractExperience>(Name() + suffix, Settings_, std::move(contracts), this);
}

std::shared_ptr<IExperience> CompoundExperience::CreateCopyWithTheme(std::string themeAddressable,
                                                                     Ref<RunnerMode::SegmentTheme> theme) const {
  return RuntimeContractExperience(Name(), Settings_, Contracts_, this)
      .CreateCopyWithTheme(std::move(themeAddressable), theme);
}

}  // namespace Ostrel::Nembra::RunnerMode
