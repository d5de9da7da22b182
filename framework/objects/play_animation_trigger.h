#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Raises an event when the runner enters the trigger on the same object.
class PlayAnimationTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<PlayAnimationTrigger>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  Event<> OnTriggerEntered_;
};

}  // namespace Ostrel::Nembra::Utilities
