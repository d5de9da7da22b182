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
  Ref<ScrollView> scrollRect_;  // null: the list beside this component
  // How far the list can be pulled, in parts of its scroll range: 1.2 is a fifth beyond the end.
  float ScrollLimit_ = 1.2f;
};

}  // namespace Vantor::UI
