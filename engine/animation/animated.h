#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {

// What moves joints once a frame, after all routines: Animator, AnimationPlayer, TimelinePlayer.
class Animated : public Component {
 public:
  static void Describe(TypeBuilder<Animated>& type);

  bool Unscaled = false;  // goes on in a pause

  void OnEnable() override;  // joins the frame's animation phase
  void OnDisable() override;

  virtual void Advance(float seconds) = 0;  // also by hand, whatever the time scale is
  virtual bool ComesLast() const { return false; }  // its poses win over those of the others
  virtual void TellEvents() {}  // what the clips passed meanwhile; may do anything

 private:
  friend class Animations;
  int place_ = -1;  // among them all
};

// All that is enabled: the frame's moment for animation.
class Animations {
 public:
  void Update();  // first every pose, then the events of their clips

 private:
  friend class Animated;
  std::vector<Animated*> all_;  // null: has left
};
inline constinit Animations* animations = nullptr;

// Calls the operation of that name, if it takes nothing, on every component of the object that has one.
void CallOperations(SceneObject& object, const std::string& name);

}  // namespace engine
