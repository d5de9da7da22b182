#pragma once
#include "game/tutorial/ftue_action_targets.h"

namespace Vantor::FTUE {

// A place of the road. Lessons know it while the runner runs towards it and is near.
class FTUERoadActionTarget final : public FTUEBaseActionTarget {
 public:
  static void Describe(TypeBuilder<FTUERoadActionTarget>& type);
  bool CanRegister() const override { return isAhead_; }
  float MetresAhead() const;  // from the runner; below 0 behind him, and infinite if he does not run towards it

  void OnUpdate() override;
  void OnDisable() override;

 private:
  float Near_ = 50;  // metres
  bool isAhead_ = false;
};

}  // namespace Vantor::FTUE
