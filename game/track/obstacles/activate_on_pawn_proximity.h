#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Raises OnActivation once when the runner comes near, and once more each time that it is enabled again.
class ActivateOnPawnProximity final : public Component {
 public:
  static void Describe(TypeBuilder<ActivateOnPawnProximity>& type);
  void SetActivationDistance(float metres);
  template <class T, class Method>
  void AddListenerNoDuplicates(T* object, Method method) {  // a look from a pool may have its listener already
    OnActivation.Remove(object, method);
    OnActivation.Add(object, method);
  }
  void OnEnable() override { StartRoutine(waitForPawn_, WaitForPawn()); }
  void OnDisable() override { waitForPawn_.Stop(); }

  Event<> OnActivation;

 private:
  Routine WaitForPawn();

  float ActivationDistance_ = 20;  // metres
  RoutineHandle waitForPawn_;
};

}  // namespace Ostrel::Nembra::RunnerMode
