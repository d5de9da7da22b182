#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Tells designers' listeners who touches the trigger volume beside it.
class TouchTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<TouchTrigger>& type);

  using TriggerColliderEvent = Event<Collider*>;  // with the one who touches
  TriggerColliderEvent TriggerEnter;  // once for each
  TriggerColliderEvent TriggerStay;  // with every physics step
  TriggerColliderEvent TriggerExit;  // also when the other one is switched off or destroyed

  void OnTriggerEnter(Collider& other) override { TriggerEnter(&other); }
  void OnTriggerStay(Collider& other) override { TriggerStay(&other); }
  void OnTriggerExit(Collider& other) override { TriggerExit(&other); }
};

}  // namespace Ostrel::Nembra::GameCore
