/*
 * Finds a perk that can be offered for a video and runs the popup that offers it. FindOffer comes
 * first and needs no popup, so none has to be opened when it returns nothing. Its offer goes into
 * Initialize, which keeps the perk until GiveReward activates its power on the runner.
 */
#include "game/run/popups/head_start_booster_popup.h"

#include "engine/ui/text/texts.h"
#include "game/ads/applovin_initializer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::UI {

static constexpr std::string_view Placement = "RV_HeadStartBooster";

HeadStartBoosterPopup::HeadStartBoosterPopup() : VideoOfferView(Placement) {}

void HeadStartBoosterPopup::Describe(TypeBuilder<HeadStartBoosterPopup>& type) {
  type.Base<VideoOfferView>()
      .Field("Tooltip", &HeadStartBoosterPopup::Tooltip_)
      .Field("AdPerkReward", &HeadStartBoosterPopup::AdPerkReward_)
      .Field("PerkText", &HeadStartBoosterPopup::PerkText_);
}

std::optional<HeadStartBoosterPopup::Offer> HeadStartBoosterPopup::FindOffer() {
  const float seconds = SecondsOf(Placement);
  // A place without a positive duration makes no offer, and no perk is drawn for it.
  if (seconds <= 0) return {};
  auto reward = RollPerkForVideo(*Ads::Find()->TryGetRewardedConfig(Placement));
  if (!reward) return {};
  return Offer{*std::move(reward), seconds};
}

void HeadStartBoosterPopup::Initialize(Offer offer) {
  reward_ = std::move(offer.Reward);
  AdPerkReward_->Initialize(*reward_.Perk, Tooltip_.Get());
  PerkText_->SetText(texts->Find(reward_.Perk->Id()));
  Begin(offer.Duration);
}

void HeadStartBoosterPopup::GiveReward() {
  // The runner is looked up only now; if none is active any more, the reward lapses without an
  // error.
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) runner->ActivatePower(reward_.PerkPower);
}

}  // namespace Vantor::UI
