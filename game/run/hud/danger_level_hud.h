#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/math/curve.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// Shows a star for each level of danger, in a centred row.
class DangerLevelHUD final : public Component {
 public:
  static void Describe(TypeBuilder<DangerLevelHUD>& type);
  void SetStars(int stars);  // raises no event
  void OnUpdate() override;

  Event<> OnDangerStarted, OnDangerEnded;
  Event<int> OnDangerLevelChanged;  // the new number of stars

 private:
  void ShowStars(int count);
  void LayOutStars();

  Ref<RectTransform> StarIconsGroupParent_;
  Ref<RectTransform> StarIconPrefab_;
  float SpacePerLayoutChild_ = 0;  // from one star's middle to the next
  float SpeedToArrive_ = 0;  // a star slides one more than this many times its missing way a second
  Curve ExtraSpaceCurve_;  // share by which a star stands farther out; over its distance from the middle, 0 to 0.5

  std::vector<Ref<RectTransform>> starIcons_;  // also those hidden now
  int visible_ = 0;
  int stars_ = -1;  // shown last; -1 before the first frame
};

}  // namespace Vantor::UI
