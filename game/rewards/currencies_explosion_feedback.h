#pragma once
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/tweens/tween.h"
#include "engine/ui/rect_transform.h"
#include "framework/events/game_event_data.h"
#include "game/account/purse/currency_so.h"

namespace Vantor::Rewards {

// Target of flying currencies: for one currency or for a species of them.
struct CurrencyTargetTransform {
  static void Describe(TypeBuilder<CurrencyTargetTransform>& type);
  bool Takes(const CurrencySO& currency) const;

  bool TrackSpecificCurrency = true;
  Ref<CurrencySO> TrackedCurrency;
  CurrencySpecies TrackedSpecies = CurrencySpecies::Untyped;  // Untyped: all currencies
  Ref<RectTransform> TargetTransform;
};

// Lets icons of earned currencies burst out of their source and fly to their counters.
class CurrenciesExplosionFeedback final : public Component {
 public:
  static void Describe(TypeBuilder<CurrenciesExplosionFeedback>& type);

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  void ShowExplosionFeedback(const IGameEventData* data);
  Ref<RectTransform> FindTargetTransform(const CurrencySO& currency) const;
  Sequence Fly(const CurrencySO& currency, Vec3 from, Ref<RectTransform> to, bool spreads);
  void Arrive(SceneObject& counter);
  void Rest();

  std::vector<CurrencyTargetTransform> TargetTransforms_;
  Ref<SceneObject> FlyingRewardTemplate_;
  Ref<SceneObject> Sparks_;  // shown at a counter when an icon arrives; off while no icon flies
  Ref<SceneObject> TrailTemplate_;  // particles that follow an icon
  Ref<SceneObject> Trails_;  // shows them; covers the screen while icons fly, and is off otherwise
  Event<> OnRewardsShown_;
  struct Flight {
    Ref<SceneObject> Icon, Trail;
  };
  std::vector<Flight> flying_;
};

}  // namespace Vantor::Rewards
