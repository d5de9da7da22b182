#pragma once
#include "engine/objects/component.h"
#include "game/sky/lighting_properties_table.h"

namespace Vantor::Sky {

// Blends to the light of a place when the runner enters the object's trigger.
class LightingModifyOnTrigger final : public Component {
 public:
  static void Describe(TypeBuilder<LightingModifyOnTrigger>& type);
  void OnTriggerEnter(Collider& other) override;
  void ReturnToPreviousProperties(float transitionTime);  // called by data where the place ends

 private:
  Ref<LightingPropertiesTable> Properties_, propertiesBeforeTransition_;
  float TransitionTime_ = 1;  // seconds
};

// Blends to the light of a place each time that its object is enabled.
class LightingModifyOnInstantiate final : public Component {
 public:
  static void Describe(TypeBuilder<LightingModifyOnInstantiate>& type);
  void OnEnable() override;

 private:
  Ref<LightingPropertiesTable> Properties_;
  float TransitionTime_ = 1;  // seconds
};

}  // namespace Vantor::Sky
