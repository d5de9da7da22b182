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
  bool IsEmptyHeart() const { return !isFull_; }
  void Enable();
  void Disable();  // fades out
  void DisableImmediately();

  void StartPulse(float duration);  // pulses once; for so many seconds after it StopPulse still resets the heart's size
  void StopPulse();

 private:
  void Fill(bool full, float seconds);
  Routine Pulse(float duration);

  Ref<Image> HealthImage_;
  bool isFull_ = false;
  Tween fade_, pulse_;
  RoutineHandle pulsing_;
};

// The row of hearts. Full ones come first.
class HealthView final : public Showable {
 public:
  static void Describe(TypeBuilder<HealthView>& type);

  void Initialize(const IReadOnlyHealth& health);  // builds the row without animation
  void SetHealth(const IReadOnlyHealth& health);  // lost hearts fade out
  void AddHealth(int hearts) { ShowFull(CurrentHealth() + hearts); }  // fills empty hearts
  void RemoveHealth(int hearts) { ShowFull(CurrentHealth() - hearts); }  // the last full ones fade out
  void IncreaseMaxHealth(int hearts) { SetMaxHealth(static_cast<int>(hearts_.size()) + hearts); }  // adds empty hearts
  void DecreaseMaxHealth(int hearts) { SetMaxHealth(static_cast<int>(hearts_.size()) - hearts); }
  // The last full heart, or the last heart if all are empty; null without hearts.
  HealthWidget* GetCurrentWidget() const;

 private:
  int CurrentHealth() const;  // number of full hearts
  void ShowFull(int hearts);
  void SetMaxHealth(int hearts);
  void KeepOnPlate();

  Ref<SceneObject> HealthViewArea_;  // parent of the hearts
  Ref<HealthWidget> HealthWidgetPrefab_;
  float Spacing_ = 12;  // canvas units between two hearts; less if they would not fit
  std::vector<Ref<HealthWidget>> hearts_;  // from the left
};

}  // namespace Vantor::UI
