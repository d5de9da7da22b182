#pragma once

namespace Ostrel::Nembra::RunnerMode {

// A runner who takes damage all the time between the beginning and the end of a hazard zone.
class ITakesContinuousDamage {
 public:
  virtual ~ITakesContinuousDamage() = default;
  virtual void StartContinuousUnavoidablePoisonDamage() = 0;  // the damage lasts until StopContinuousUnavoidableDamage
  virtual void StartContinuousUnavoidableIceDamage() = 0;
  virtual void StartContinuousUnavoidableFireDamage() = 0;
  virtual void StopContinuousUnavoidableDamage() = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
