#pragma once
#include <string>
#include <vector>

#include "engine/objects/component.h"

namespace engine {

// Base of all that moves joints once a frame, after all routines: Animator, AnimationPlayer, TimelinePlayer.
class Animated : public Component {
 public:
  static void Describe(TypeBuilder<Animated>& type);

  bool Unscaled = false;  // goes on in a pause

  void OnEnable() override;  // joins the frame's animation phase
  void OnDisable() override;

  virtual void Advance(float seconds) = 0;  // may also be called directly; ignores the time scale
  virtual bool ComesLast() const { return false; }  // moves after the others, so that its poses override theirs
  virtual void RaiseEvents() {}  // calls the clip events that Advance has passed, which may do anything

 private:
  friend class Animations;
  int place_ = -1;  // index in Animations
};

// All enabled components that move joints. Engine::Frame calls Update once.
class Animations {
 public:
  void Update();  // first every pose, then the events of their clips

 private:
  friend class Animated;
  std::vector<Animated*> all_;  // null: disabled meanwhile
};
inline constinit Animations* animations = nullptr;

// Calls the operation `name` on every component of the object that has one without parameters.
void CallOperations(SceneObject& object, const std::string& name);

}  // namespace engine
