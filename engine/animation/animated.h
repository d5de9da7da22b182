#pragma once
#include "engine/objects/component.h"

namespace engine {

// What moves joints once a frame, after all routines: Animator, AnimationPlayer, TimelinePlayer.
class Animated : public Component {
 public:
  bool Unscaled = false;  // goes on in a pause

  void OnEnable() override;   // joins the frame's animation phase
  void OnDisable() override;

  virtual void Advance(float seconds) = 0;  // also by hand, whatever the time scale is
  virtual void TellEvents() {}              // what the clips passed meanwhile; may do anything

 private:
  friend class Animations;
  std::uint32_t turn_ = ~0u;
};

}  // namespace engine
