/*
 * Draws a name for a new pet from the groups of names in live data. Populate has to run first and
 * replaces all earlier groups. GetPetName then picks the group, falls back to another if it has no
 * names, and prefers names that are not taken.
 */
#include "game/pets/pet_name_generator.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/random/random_utilities.h"

namespace Vantor::Pets {

static bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

void PetNameGroupRaw::Describe(TypeBuilder<PetNameGroupRaw>& type) {
  type.Field("GroupID", &PetNameGroupRaw::GroupID).Field("Names", &PetNameGroupRaw::Names);
}

void PetNameGenerator::Populate(const std::vector<PetNameGroupRaw>& groups) {
  GroupIDToPetNames_.Clear();
  for (const PetNameGroupRaw& group : groups) GroupIDToPetNames_[group.GroupID] = group.Names;
}

// The reference points to a key in the map, so it must not be kept across a call of Populate. The
// exception for groups without names also leaves GetPetName.
const std::string& PetNameGenerator::GetFirstKeyWithAName() const {
  for (const auto& [id, names] : GroupIDToPetNames_) {
    if (!names.empty()) return id;
  }
  throw InvalidOperation(Format("PetNameGenerator: Pet Name Generator has {0} groups, but all groups are empty!",
                                GroupIDToPetNames_.Count()));
}

std::string PetNameGenerator::GetPetName(const std::string& groupId, const std::vector<std::string>& taken) const {
  if (GroupIDToPetNames_.Count() == 0) {
    LogError(
        "PetNameGenerator: Pet name generator has not been initialized from Remote Config. Please call "
        "PopulateFromRemoteConfig method before attempting to grant a pet");
    // Callers can tell this text from a real name with IsName.
    return std::string(MissingPetName);
  }
  const std::vector<std::string>* names = GroupIDToPetNames_.Find(groupId);
  if (!names || names->empty()) {
    const std::string& fallback = GetFirstKeyWithAName();
    LogError(Format(names ? "PetNameGenerator: GroupID {0} contained zero names, using {1} instead."
                          : "PetNameGenerator: No group with the ID {0} could be found, using {1} instead.",
                    groupId, fallback));
    names = GroupIDToPetNames_.Find(fallback);
  }
  // For the names Bo, Bo and Kit, all holds Bo and Kit, so Bo is not twice as likely. If Bo is
  // taken, Kit is drawn; if both are taken, either may be given again.
  std::vector<std::string> all, candidates;  // without names that the group lists twice
  for (const std::string& name : *names) {
    if (Holds(all, name)) continue;
    all.push_back(name);
    if (!Holds(taken, name)) candidates.push_back(name);
  }
  SystemRandomRandomNumberGenerator random;
  return RandomUtilities::GetRandomItem(candidates.empty() ? all : candidates, random);
}

}  // namespace Vantor::Pets
