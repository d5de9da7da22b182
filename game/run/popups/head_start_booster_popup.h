#pragma once
#include <optional>

#include "engine/ui/label.h"
#include "game/ads/video_offer_view.h"
#include "game/perks/power_icon_with_tooltip.h"
#include "game/run/popups/perk_for_video.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::UI {

// Offers a perk for a video during the first seconds of a run.
class HeadStartBoosterPopup final : public VideoOfferView {
 public:
  struct Offer {
    PerkForVideo Reward;
    float Duration = 0;  // seconds
  };
  static std::optional<Offer> FindOffer();  // nothing for new players or if no video is ready

  static void Describe(TypeBuilder<HeadStartBoosterPopup>& type);
  HeadStartBoosterPopup();
  void Initialize(Offer offer);  // called before the popup is visible

 private:
  void GiveReward() override;

  Ref<UI_Tooltip> Tooltip_;
  Ref<PowerIconWithTooltip> AdPerkReward_;
  Ref<Label> PerkText_;
  PerkForVideo reward_;
};

}  // namespace Vantor::UI
