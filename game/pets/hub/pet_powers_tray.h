#pragma once
#include <vector>

#include "game/pets/hub/mergeable_pet_power_icon.h"
#include "game/pets/pet.h"

namespace Vantor::UI {

// A row with an icon for each perk or each trait of a pet.
class PetPowersTray final : public Component {
 public:
  static void Describe(TypeBuilder<PetPowersTray>& type);

  void ShowPerks(const Pets::Pet& pet, UI_Tooltip* tooltip, bool showEmptySlots);  // unknown perks come last
  void ShowTraits(const Pets::Pet& pet, UI_Tooltip* tooltip, bool showEmptySlots);
  void Cleanup();

  template <class F>
  MergeablePetPowerIcon* FindIconWith(F predicate) const {  // null if there is none
    for (const auto& icon : Icons_) {
      if (predicate(*icon)) return icon.Get();
    }
    return nullptr;
  }

  void PlayCascadingShine();  // lets one icon after the other pulse
  void StopCascadingShine();

 private:
  MergeablePetPowerIcon& AddIcon();
  void AddEmptySlots(int places, const char* text, UI_Tooltip* tooltip);
  Routine Shine();

  Ref<MergeablePetPowerIcon> IconTemplate_;
  Ref<SceneObject> Container_;
  float ShineCascadeDelay_ = 0;  // seconds of real time between two icons
  bool ShineOnEmptySlots_ = true;

  std::vector<Ref<MergeablePetPowerIcon>> Icons_;
  RoutineHandle cascade_;
  bool CascadingShinePlaying_ = false;  // true until StopCascadingShine, also once all icons pulse
};

}  // namespace Vantor::UI
