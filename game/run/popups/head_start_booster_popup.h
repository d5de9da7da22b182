#pragma once
#include <optional>

#include "game/ads/video_offer_view.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/run/popups/perk_for_video.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Over the first steps of a run, for some seconds: a perk for a video.
class HeadStartBoosterPopup final : public VideoOfferView {
 public:
  struct Offer {
    PerkForVideo Reward;
    float Duration = 0;  // seconds
  };
  static std::optional<Offer> FindOffer();  // nothing for new players, and while there is no video

  static void Describe(TypeBuilder<HeadStartBoosterPopup>& type);
  HeadStartBoosterPopup();
  void Initialize(Offer offer);  // before it is seen

 private:
  void GiveReward() override;

  Ref<UI_Tooltip> Tooltip_;
  Ref<PowerIconWithTooltip> AdPerkReward_;
  std::shared_ptr<Power> reward_;
};

}  // namespace Vantor::UI
