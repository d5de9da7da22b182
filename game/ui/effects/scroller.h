#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class RawImage;
}  // namespace engine

namespace Vantor::UI {

// Lets the texture of an image drift.
class Scroller final : public Component {
 public:
  static void Describe(TypeBuilder<Scroller>& type);
  void OnCreate() override;
  void OnPhysicsStep() override;

 private:
  Ref<RawImage> Image_;
  float X_ = 0, Y_ = 0;  // texture sizes a second
  Vec2 Size_{1};  // how often the texture is repeated across the image
};

}  // namespace Vantor::UI
