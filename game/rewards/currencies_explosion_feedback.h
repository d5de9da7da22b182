#pragma once
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/tweens/tween.h"
#include "engine/ui/rect_transform.h"
#include "framework/events/game_event_data.h"
#include "game/account/purse/currency_so.h"

namespace Vantor::Rewards {

// Where a currency flies to: one, or all of a species.
struct CurrencyTargetTransform {
  static void Describe(TypeBuilder<CurrencyTargetTransform>& type);
  bool Takes(const CurrencySO& currency) const;

  bool TrackSpecificCurrency = true;
  Ref<CurrencySO> TrackedCurrency;
  CurrencySpecies TrackedSpecies = CurrencySpecies::Untyped;  // every currency
  Ref<RectTransform> TargetTransform;
};

// What the player is told to earn bursts out of where it was earned and flies to its counter.
class CurrenciesExplosionFeedback final : public Component {
 public:
  static void Describe(TypeBuilder<CurrenciesExplosionFeedback>& type);

  void OnEnable() override;
  void OnDisable() override;

 private:
  void ShowExplosionFeedback(const IGameEventData* data);
  Ref<RectTransform> FindTargetTransform(const CurrencySO& currency) const;
  Sequence Fly(const CurrencySO& currency, Vec3 from, Ref<RectTransform> to, bool spreads);
  void Arrive(SceneObject& counter);
  void Rest();

  std::vector<CurrencyTargetTransform> TargetTransforms_;
  Ref<SceneObject> FlyingRewardTemplate_;
  Ref<SceneObject> Sparks_;  // where one arrives; off while none flies
  Event<> OnRewardsShown_;
  std::vector<Ref<SceneObject>> flying_;
};

}  // namespace Vantor::Rewards
