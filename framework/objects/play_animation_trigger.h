#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Tells when the runner comes into the trigger volume beside it.
class PlayAnimationTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<PlayAnimationTrigger>& type);
  void OnTriggerEnter(Collider& other) override;

 private:
  Event<> OnTriggerEntered_;
};

}  // namespace Ostrel::Nembra::Utilities
