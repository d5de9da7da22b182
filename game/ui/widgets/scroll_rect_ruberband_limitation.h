#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class ScrollView;
}  // namespace engine

namespace Vantor::UI {

// Keeps a list from being pulled too far beyond its ends.
class ScrollRect_RuberbandLimitation final : public Component {
 public:
  static void Describe(TypeBuilder<ScrollRect_RuberbandLimitation>& type);
  void OnStart() override;
  void OnLateUpdate() override;

 private:
  Ref<ScrollView> scrollRect_;  // none: the one beside this
  float ScrollLimit_ = 1.2f;  // 1.2: by a fifth of the way that it can scroll
};

}  // namespace Vantor::UI
