#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"

namespace Vantor::Pets {

struct PetNameGroupRaw {  // from live data
  std::string GroupID;
  std::vector<std::string> Names;

  static void Describe(TypeBuilder<PetNameGroupRaw>& type);
};

// Chooses names for new pets.
class PetNameGenerator {
 public:
  static constexpr std::string_view MissingPetName = "MISSING_PET_NAME";
  static bool IsName(const std::optional<std::string>& text) { return text && *text != MissingPetName; }

  // If two groups have the same id, the later one replaces the earlier one.
  void Populate(const std::vector<PetNameGroupRaw>& groups);
  // Prefers names of the group that are not taken. If the group has no names, another group is used.
  std::string GetPetName(const std::string& groupId, const std::vector<std::string>& taken) const;

 private:
  const std::string& GetFirstKeyWithAName() const;

  OrderedMap<std::string, std::vector<std::string>> GroupIDToPetNames_;
};

}  // namespace Vantor::Pets
