#pragma once
#include "samples/older/gear/gear_equipment_data.h"
#include "samples/older/gear/legacy_gear_widget.h"
#include "samples/older/gear/stat_lines.h"

namespace samples {

// The older generation of gear: pieces to choose, raise, fuse and take apart. Nothing is paid.
class OlderGearPage final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<OlderGearPage>& type);

  void LevelUp();
  void Fuse();  // moves the chosen piece into the slot for the fused one, or back
  void TakeApart();
  void OnStart() override;

 private:
  using Widget = Vantor::GearSystem::LegacyGearWidgetSetup;
  void Choose(Widget& widget);

  engine::Ref<Vantor::GearSystem::GearEquipmentData> equipment_;
  engine::Ref<engine::SceneObject> pieces_, rewards_, pattern_;  // two lists, and the template of their entries
  Vantor::GearSystem::Stat stat_;  // the one stat of all pieces
  engine::Ref<Vantor::GearSystem::GearStat_UI> now_, next_;
  engine::Ref<Vantor::GearSystem::GearStat_UI2> both_;
  engine::Ref<Vantor::GearSystem::FusionStat> fused_;
  engine::Ref<Widget> chosen_, place_;  // the chosen piece, and the slot for the fused one
};

}  // namespace samples
