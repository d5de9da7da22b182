#pragma once
#include "engine/data/event.h"
#include "engine/ui/label.h"
#include "game/ads/video_offer_view.h"

namespace Vantor::UI {

// Over the first steps of a run without energy: a video fills it up, and gear works in this run, too.
class GearEnergyRefillPromptView final : public VideoOfferView {
 public:
  static bool ShouldShow();  // the runner wears something, and there is no energy for it

  static void Describe(TypeBuilder<GearEnergyRefillPromptView>& type);
  GearEnergyRefillPromptView();
  void OnCreate() override;

  Event<> Refilled;

 private:
  void GiveReward() override;

  Ref<Label> EnergyText_;
  Ref<SceneObject> VideoPart_;  // only there while there is a video
};

}  // namespace Vantor::UI
