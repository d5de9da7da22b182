#pragma once

namespace Ostrel::Nembra::RunnerMode {

// A runner in a zone that hurts from its beginning to its end, wherever one runs.
class ITakesContinuousDamage {
 public:
  virtual ~ITakesContinuousDamage() = default;
  virtual void StartContinuousUnavoidablePoisonDamage() = 0;  // until it is stopped
  virtual void StartContinuousUnavoidableIceDamage() = 0;
  virtual void StartContinuousUnavoidableFireDamage() = 0;
  virtual void StopContinuousUnavoidableDamage() = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
