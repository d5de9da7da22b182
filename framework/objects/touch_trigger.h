#pragma once
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Raises wired events for colliders that touch the trigger on the same object.
class TouchTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<TouchTrigger>& type);

  using TriggerColliderEvent = Event<Collider*>;  // the argument is the other collider
  TriggerColliderEvent TriggerEnter;  // raised once for each collider
  TriggerColliderEvent TriggerStay;  // raised in each physics step
  TriggerColliderEvent TriggerExit;  // raised also when the other collider is disabled or destroyed

  void OnTriggerEnter(Collider& other) override { TriggerEnter(&other); }
  void OnTriggerStay(Collider& other) override { TriggerStay(&other); }
  void OnTriggerExit(Collider& other) override { TriggerExit(&other); }
};

}  // namespace Ostrel::Nembra::GameCore
