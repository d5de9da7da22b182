#include "game/characters/characters_assets.h"

#include "engine/log/log.h"
#include "engine/text/text.h"

namespace Vantor::Characters {

void RunnerAssets::Describe(TypeBuilder<RunnerAssets>& type) {
  type.Field("ID", &RunnerAssets::ID)
      .Field("Name", &RunnerAssets::Name)
      .Field("BodyTemplate", &RunnerAssets::BodyTemplate)
      .Field("ShardIcon", &RunnerAssets::ShardIcon)
      .Field("SmallIcon", &RunnerAssets::SmallIcon)
      .Field("SmallIconSepia", &RunnerAssets::SmallIconSepia)
      .Field("BigIcon", &RunnerAssets::BigIcon)
      .Field("MilestoneAbilities", &RunnerAssets::MilestoneAbilities)
      .Field("ActiveAbility", &RunnerAssets::ActiveAbility);
}

void CharactersAssets::Describe(TypeBuilder<CharactersAssets>& type) {
  type.Field("Runners", &CharactersAssets::Runners_);
}

void CharactersAssets::CheckContent(const Reader& reader) const {
  if (Runners_.empty()) reader.Complain("needs a runner: the first one stands in for those that are missing");
}

const RunnerAssets* CharactersAssets::Find(std::string_view id) const {
  for (const RunnerAssets& runner : Runners_) {
    if (EqualsIgnoringCase(runner.ID, id)) return &runner;
  }
  return nullptr;
}

const RunnerAssets& CharactersAssets::GetById(std::string_view id) const {
  if (const RunnerAssets* found = Find(id)) return *found;
  LogError("No RunnerAssets found with ID '" + std::string(id) + "'", this);
  if (Runners_.empty()) throw NotFound("There are no RunnerAssets in " + Name());
  return Runners_.front();
}

}  // namespace Vantor::Characters
