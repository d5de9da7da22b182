#pragma once
#include "engine/objects/component.h"
#include "game/sky/lighting_properties_table.h"

namespace Vantor::Sky {

// A place with a light of its own, from the moment that the runner enters its trigger.
class LightingModifyOnTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<LightingModifyOnTrigger>& type);
  void OnTriggerEnter(Collider& other) override;
  void ReturnToPreviousProperties(float transitionTime);  // for triggers and buttons behind that place

 private:
  Ref<LightingPropertiesTable> Properties_, propertiesBeforeTransition_;
  float TransitionTime_ = 1;  // seconds
};

// The same for what changes the light by being there: each time that it appears.
class LightingModifyOnInstantiate final : public Component {
 public:
  static void Describe(TypeBuilder<LightingModifyOnInstantiate>& type);
  void OnEnable() override;

 private:
  Ref<LightingPropertiesTable> Properties_;
  float TransitionTime_ = 1;  // seconds
};

}  // namespace Vantor::Sky
