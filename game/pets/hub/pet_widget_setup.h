#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/account/backpack/vnt_backpack.h"
#include "game/gear/gear_settings.h"

namespace Vantor::UI {

// A tile with the picture of a pet, the frame of its rarity, and a mark if the pet comes along.
class PetWidgetSetup final : public Component {
 public:
  static void Describe(TypeBuilder<PetWidgetSetup>& type);
  void Setup(const VNTBackpack::PetPtr& pet);
  void SetupForEgg(const IInventoryItem& egg);
  const std::string& PetInstanceID() const { return pet_->Item()->InstanceId(); }

 private:
  void ShowRarity(GearSystem::GearRarities rarity);

  Ref<GearSystem::GearSettings> GearSettings_;
  Ref<Image> Icon_, RarityFrame_;
  Ref<SceneObject> EquippedTag_;
  Ref<Label> PetEggName_;  // only for eggs; may be null
  VNTBackpack::PetPtr pet_;
};

}  // namespace Vantor::UI
