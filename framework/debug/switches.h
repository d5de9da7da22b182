#pragma once
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Components that hide what only editors or developers should see while the game runs.

class DeactivateInBuild final : public Component {
 public:
  static void Describe(TypeBuilder<DeactivateInBuild>& type) {
    type.Field("NonActiveInBuild", &DeactivateInBuild::NonActiveInBuild_);
  }
  void OnCreate() override {
    if (NonActiveInBuild_) Owner().SetActive(false);
  }

 private:
  bool NonActiveInBuild_ = false;  // true: deactivates its object
};

class DeactivateOnPlay final : public Component {
 public:
  void OnStart() override { Owner().SetActive(false); }
};

class DebugOnly final : public Component {
 public:
  void OnStart() override { Owner().SetActive(false); }
};

class DisableInBuild final : public Component {
 public:
  static void Describe(TypeBuilder<DisableInBuild>& type) {
    type.Field("ComponentToDisable", &DisableInBuild::ComponentToDisable_)
        .Field("DisableInBuild", &DisableInBuild::DisableInBuild_);
  }
  void OnCreate() override {
    if (DisableInBuild_) ComponentToDisable_->SetEnabled(false);
  }

 private:
  Ref<Component> ComponentToDisable_;
  bool DisableInBuild_ = true;  // false: leaves the component enabled
};

class TurnOffRendererOnPlay final : public Component {
 public:
  static void Describe(TypeBuilder<TurnOffRendererOnPlay>& type) {
    type.Field("Renderer", &TurnOffRendererOnPlay::Renderer_);
  }
  void OnCreate() override { Renderer_->SetEnabled(false); }

 private:
  Ref<Component> Renderer_;  // the component that draws the object
};

}  // namespace Ostrel::Nembra::Utilities
