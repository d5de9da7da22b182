#pragma once
#include <vector>

#include "engine/objects/component.h"

namespace engine {

// Moves to the middle of several objects, so that a virtual camera that follows it shows them all.
class TargetGroup final : public Component {
 public:
  static void Describe(TypeBuilder<TargetGroup>& type);

  struct Member {
    static void Describe(TypeBuilder<Member>& type);
    Ref<SceneObject> Target;
    float Weight = 1;  // how much it draws the middle to itself
    float Radius = 0;  // metres around it that should be seen, too
  };
  std::vector<Member> Members;

  void Place();  // called by the cameras that follow it, before each picture
  float Radius() const { return radius_; }  // metres around its middle that hold all members

 private:
  float radius_ = 0;
};

}  // namespace engine
