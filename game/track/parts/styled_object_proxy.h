#pragma once
#include "game/track/parts/part_template.h"

namespace engine {
class Animator;
}

namespace Ostrel::Nembra::RunnerMode {

// Passes on what an event wants of a piece that was placed by hand, whatever look its land has chosen for it.
class StyledObjectProxy : public Component {
 public:
  static void Describe(TypeBuilder<StyledObjectProxy>& type);

  Ref<SceneObject> GetStyledObject() const;  // null until the look stands there
  bool StyledObjectIsCreated() const { return static_cast<bool>(GetStyledObject()); }

 protected:
  void RequirePart(const char* self) const;  // throws InvalidOperation without one

  Ref<RunnerMode::Part> Part_;
};

// Sets a parameter of the look's animator. A look with several says which by the name of its object.
class StyledObjectAnimatorProxy final : public StyledObjectProxy {
 public:
  static void Describe(TypeBuilder<StyledObjectAnimatorProxy>& type);

  void SetTrigger();
  void SetFloat(float value);
  void SetInt(int value);
  void SetBool(bool value);

 private:
  Animator* GetAnimatorOnStyledObject() const;  // null when there is none, which is logged

  std::string AnimatorObjectName_;
  std::string TriggerParameterName_, FloatParameterName_, IntParameterName_, BoolParameterName_;
};

// Decides whether the look can be touched.
class StyledObjectColliderProxy final : public StyledObjectProxy {
 public:
  static void Describe(TypeBuilder<StyledObjectColliderProxy>& type);
  void OnStart() override;

  void EnableColliders() { SetCollidersOnStyledObjectActive(true); }
  void DisableColliders() { SetCollidersOnStyledObjectActive(false); }

 private:
  void SetCollidersOnStyledObjectActive(bool on);
  Routine WaitToDisableCollidersOnLook();

  bool CollidersStartDisabled_ = false;  // from the frame on in which the look is there
};

}  // namespace Ostrel::Nembra::RunnerMode
