#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/gear/gear_types.h"

namespace Vantor::GearSystem {

// Gear that exists in several rarities but is otherwise the same.
struct GearFamily {
  int ID = 0;  // perks refer to the family by this id
  std::string Name;
  std::string ItemId;  // common beginning of the ids of its items
  GearTypes GearType = GearTypes::Tool;
  Ref<SceneObject> OnBody;  // prefab shown on the runner's body; its parts follow the joints of the body

  static void Describe(TypeBuilder<GearFamily>& type);
};

class GearFamilies final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GearFamilies>& type);
  const GearFamily* FindByItemId(std::string_view itemId) const;  // null if missing

 private:
  std::vector<GearFamily> Families_;
};

}  // namespace Vantor::GearSystem
