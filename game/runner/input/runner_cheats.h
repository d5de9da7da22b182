#pragma once
#include "engine/objects/component.h"
#include "game/damage/damage_table.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnExtension;

// The developers' keys during a run: Z stumbles, Shift+Z takes all hearts, = and - let time run faster and slower. They
// do nothing before Initialize.
class RunnerCheats final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerCheats>& type);
  void Initialize(RunnerPawnExtension& runner);  // call after the player's own keys are enabled
  void OnDestroy() override;

 private:
  DamageTableEntryHandle StumbleDamageHandle_;
};

}  // namespace Vantor
