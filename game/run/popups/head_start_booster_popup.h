#pragma once
#include <optional>

#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/run/popups/perk_for_video.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Over the first steps of a run, for some seconds: a perk for a video.
class HeadStartBoosterPopup final : public UIView {
 public:
  struct Offer {
    PerkForVideo Reward;
    float Duration = 0;  // seconds
  };
  static std::optional<Offer> FindOffer();  // nothing for new players, and while there is no video

  static void Describe(TypeBuilder<HeadStartBoosterPopup>& type);
  void Initialize(Offer offer);  // before it is seen

  void OnUpdate() override;

 private:
  void ShowAd() { TakePerkForVideo(); }
  Task<> TakePerkForVideo();
  void Leave();
  void OnBackPressed() override { Leave(); }

  Ref<UI_Tooltip> Tooltip_;
  Ref<Image> TimerImage_;
  Ref<Button> ShowAdButton_;
  Ref<PowerIconWithTooltip> AdPerkReward_;
  Offer offer_;
  float timeRemaining_ = 0;  // seconds of the game
  bool isWatching_ = false;  // the time stands still meanwhile
};

}  // namespace Vantor::UI
