#pragma once
#include "engine/data/event.h"
#include "engine/ui/label.h"
#include "game/ads/video_offer_view.h"
#include "game/gear/card.h"

namespace Vantor::UI {

// Appears at the start of a run without gear energy. Watching a video refills the energy, and the gear works in this
// run, too.
class GearEnergyRefillPromptView final : public VideoOfferView {
 public:
  static bool ShouldShow();  // whether the runner has gear equipped but no energy

  static void Describe(TypeBuilder<GearEnergyRefillPromptView>& type);
  GearEnergyRefillPromptView();
  void OnCreate() override;

  Event<> Refilled;

 private:
  std::function<nlohmann::ordered_json()> RewardRequest() const override;
  void GiveReward() override { Refilled(); }

  Ref<Label> EnergyText_;
  Ref<Card> GearWidget_;  // one of the pieces that rest
};

}  // namespace Vantor::UI
