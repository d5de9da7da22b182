#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// For a page that covers the world and on which nothing moves by itself: while nobody touches it, it is drawn a few
// times a second only.
class RestingPage final : public Component {
 public:
  static void Describe(TypeBuilder<RestingPage>&) {}
  void OnEnable() override;
  void OnUpdate() override;

 private:
  double lastTouch_ = 0;  // real time
};

}  // namespace Vantor::UI
