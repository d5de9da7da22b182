#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/data/describe.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"

namespace Vantor::Pets {

struct PetNameGroupRaw {  // as live data has it
  std::string GroupID;
  std::vector<std::string> Names;

  static void Describe(TypeBuilder<PetNameGroupRaw>& type);
};

// Names new pets.
class PetNameGenerator {
 public:
  static constexpr std::string_view MissingPetName = "MISSING_PET_NAME";
  static bool IsName(const std::optional<std::string>& text) { return text && *text != MissingPetName; }

  void Populate(const std::vector<PetNameGroupRaw>& groups);  // of two groups with one id, the latter counts
  // One of the group that no pet has yet, as long as there is one. Another group helps out for one that has no names.
  std::string GetPetName(const std::string& groupId, const std::vector<std::string>& taken) const;

 private:
  const std::string& GetFirstKeyWithAName() const;

  OrderedMap<std::string, std::vector<std::string>> GroupIDToPetNames_;
};

}  // namespace Vantor::Pets
