#pragma once
#include "engine/data/data_asset.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor {

// A note on a body for authors. Does nothing.
class LoadInfo final : public Component {
 public:
  static void Describe(TypeBuilder<LoadInfo>& type) {
    type.Field("Inventory", &LoadInfo::Inventory_).Field("PlayerData", &LoadInfo::PlayerData_);
  }

 private:
  Ref<DataAsset> Inventory_, PlayerData_;
};

}  // namespace Vantor
