#pragma once
#include "game/track/parts/part_template.h"

namespace engine {
class Animator;
}

namespace Ostrel::Nembra::RunnerMode {

// Forwards operations from events to the look of a piece placed by hand, whichever look the theme chose.
class StyledObjectProxy : public Component {
 public:
  static void Describe(TypeBuilder<StyledObjectProxy>& type);

  // Null until the look exists. Throws InvalidOperation if Part_ is not set.
  Ref<SceneObject> GetStyledObject() const;
  bool StyledObjectIsCreated() const { return static_cast<bool>(GetStyledObject()); }

 protected:
  Ref<RunnerMode::Part> Part_;
};

// Sets parameters of the look's animator. If the look has several animators, AnimatorObjectName selects one.
class StyledObjectAnimatorProxy final : public StyledObjectProxy {
 public:
  static void Describe(TypeBuilder<StyledObjectAnimatorProxy>& type);

  void SetTrigger();
  void SetFloat(float value);
  void SetInt(int value);
  void SetBool(bool value);

 private:
  Animator* GetAnimatorOnStyledObject() const;  // null if the look has none, which is logged

  std::string AnimatorObjectName_;
  std::string TriggerParameterName_, FloatParameterName_, IntParameterName_, BoolParameterName_;
};

// Enables and disables the look's colliders.
class StyledObjectColliderProxy final : public StyledObjectProxy {
 public:
  static void Describe(TypeBuilder<StyledObjectColliderProxy>& type);
  void OnStart() override;

  void EnableColliders() { SetCollidersOnStyledObjectActive(true); }
  void DisableColliders() { SetCollidersOnStyledObjectActive(false); }

 private:
  void SetCollidersOnStyledObjectActive(bool on);
  Routine WaitToDisableCollidersOnLook();

  bool CollidersStartDisabled_ = false;  // disables them as soon as the look exists
};

}  // namespace Ostrel::Nembra::RunnerMode
