#pragma once
#include <vector>

#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "framework/menus/showable.h"
#include "game/damage/health_publisher.h"
#include "game/names.h"

namespace Vantor::UI {

// One heart, full or empty.
class HealthWidget final : public Component {
 public:
  static void Describe(TypeBuilder<HealthWidget>& type);

  bool IsFullHeart() const { return isFull_; }
  void Enable();
  void Disable();  // it fades
  void DisableImmediately();

  void StartPulse();  // swells once
  void StopPulse();

 private:
  void Fill(bool full, float seconds);

  Ref<Image> HealthImage_;
  bool isFull_ = false;
  Tween fade_, pulse_;
};

// The hearts in a row: first those that are full.
class HealthView final : public Showable {
 public:
  static void Describe(TypeBuilder<HealthView>& type);

  void Initialize(const IReadOnlyHealth& health);  // the row as it is now
  void SetHealth(const IReadOnlyHealth& health);  // what was lost fades
  HealthWidget* GetCurrentWidget() const;  // the last full one, else the last; null without hearts

 private:
  void SetMaxHealth(std::size_t hearts);
  void KeepOnPlate();

  Ref<SceneObject> HealthViewArea_;  // their parent
  Ref<HealthWidget> HealthWidgetPrefab_;
  float Spacing_ = 12;  // canvas units between two, if there is room
  std::vector<Ref<HealthWidget>> hearts_;  // from the left
};

}  // namespace Vantor::UI
