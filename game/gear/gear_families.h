#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

// Pieces of gear that differ by their rarity only.
struct GearFamily {
  int ID = 0;  // by which perks know it
  std::string Name;
  std::string ItemId;  // what the ids of its items begin with
  GearTypes GearType = GearTypes::Tool;
  Ref<SceneObject> OnBody;  // a template, seen on whoever wears it; its parts go with joints of the body

  static void Describe(TypeBuilder<GearFamily>& type);
};

class GearFamilies final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearFamilies>& type);
  const GearFamily* FindByItemId(std::string_view itemId) const;  // null when there is none

 private:
  std::vector<GearFamily> Families_;
};

}  // namespace Vantor::GearSystem
