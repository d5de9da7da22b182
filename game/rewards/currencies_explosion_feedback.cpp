/*
 * Answers the announcement of an earned currency with icons that burst out of the event's source,
 * fly to the counter of that currency and make it jump. ShowExplosionFeedback picks the target and
 * starts one Fly per icon. Each flight is entered in flying_, which OnUpdate reads to pull the
 * trails along and Rest reads to see whether icons are left. Sparks_ and Trails_ are shared by all
 * flights, so they may be switched off only after the last one.
 */
#include "game/rewards/currencies_explosion_feedback.h"

#include <algorithm>
#include <cmath>

#include "engine/rendering/particle_system.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "framework/random/random_utilities.h"
#include "game/account/player/vnt_player_data.h"
#include "game/analytics/will_earn_currency_data.h"

namespace Vantor::Rewards {

void CurrencyTargetTransform::Describe(TypeBuilder<CurrencyTargetTransform>& type) {
  type.Field("TrackSpecificCurrency", &CurrencyTargetTransform::TrackSpecificCurrency)
      .Field("TrackedCurrency", &CurrencyTargetTransform::TrackedCurrency)
      .Field("TrackedSpecies", &CurrencyTargetTransform::TrackedSpecies)
      .Field("TargetTransform", &CurrencyTargetTransform::TargetTransform);
}

// A specific entry without a currency takes nothing. An entry for Untyped species takes
// everything, and since the first match wins, it hides the entries after it.
bool CurrencyTargetTransform::Takes(const CurrencySO& currency) const {
  if (TrackSpecificCurrency) return TrackedCurrency && TrackedCurrency->id == currency.id;
  return TrackedSpecies == CurrencySpecies::Untyped || TrackedSpecies == currency.species;
}

void CurrenciesExplosionFeedback::Describe(TypeBuilder<CurrenciesExplosionFeedback>& type) {
  type.Field("TargetTransforms", &CurrenciesExplosionFeedback::TargetTransforms_)
      .Field("FlyingRewardTemplate", &CurrenciesExplosionFeedback::FlyingRewardTemplate_)
      .Field("Sparks", &CurrenciesExplosionFeedback::Sparks_)
      .Field("TrailTemplate", &CurrenciesExplosionFeedback::TrailTemplate_)
      .Field("Trails", &CurrenciesExplosionFeedback::Trails_)
      .Field("OnRewardsShown", &CurrenciesExplosionFeedback::OnRewardsShown_);
}

void CurrenciesExplosionFeedback::OnEnable() {
  GameEventSystem::ListenFor(MetaGameEvents::WillEarnCurrency, this,
                             &CurrenciesExplosionFeedback::ShowExplosionFeedback);
}
void CurrenciesExplosionFeedback::OnDisable() {
  GameEventSystem::StopListening(MetaGameEvents::WillEarnCurrency, this);
  // The icons have to be destroyed before Rest runs, because Rest drops just those flights whose
  // icon is gone and keeps the effects on while one remains.
  for (const Flight& flight : flying_) {
    Destroy(flight.Icon);
    Destroy(flight.Trail);
  }
  Rest();
}

// Target of the first matching entry; null if that is not visible.
Ref<RectTransform> CurrenciesExplosionFeedback::FindTargetTransform(const CurrencySO& currency) const {
  const auto target =
      std::ranges::find_if(TargetTransforms_, [&](const CurrencyTargetTransform& one) { return one.Takes(currency); });
  const bool seen =
      target != TargetTransforms_.end() && target->TargetTransform && target->TargetTransform->Owner().ActiveInScene();
  return seen ? target->TargetTransform : nullptr;
}

// Runs the layout first, because the first layout of a new object would undo the move.
static void Place(SceneObject& shown, Vec3 at) {
  PartOf<RectTransform>(shown).WorldCentre();
  shown.SetPosition(at);
}

void CurrenciesExplosionFeedback::ShowExplosionFeedback(const IGameEventData* data) {
  constexpr int MostIcons = 10;
  constexpr float Pause = 0.02f;  // seconds between two icons
  const auto* const earned = dynamic_cast<const WillEarnCurrencyData*>(data);
  // An announcement with amount 0 has no icons to show yet, and without a source there is no place
  // to start from.
  if (!earned || earned->Amount <= 0 || !earned->SourceTransform) return;
  const CurrencySO* const currency = VNTPlayerData::Instance()->Wallet().FindCurrencyData(earned->CurrencyId);
  if (!currency) return;

  OnRewardsShown_();
  const Vec3 from = PartOf<RectTransform>(*earned->SourceTransform).WorldCentre();
  const Ref<RectTransform> target = FindTargetTransform(*currency);
  // An amount of 3 gives three icons, and an amount of 500 gives ten.
  const int count = std::min(MostIcons, earned->Amount);
  Trails_->SetActive(true);
  // Sizes are in canvas units, so the scale is divided out: at scale 0.5 a screen 1080 wide needs
  // a width of 2160.
  PartOf<RectTransform>(*Trails_).SetSize(engine::ui->ScreenSize() / Owner().Scale().x);
  Place(*Trails_, {engine::ui->ScreenSize() / 2.f, Trails_->Position().z});
  for (int i = 0; i < count; ++i) {
    // The tenth icon starts 0.18 seconds after the first. Unscaled time keeps the icons moving
    // while the game is paused.
    Fly(*currency, from, target, count > 1).SetDelay(Pause * static_cast<float>(i)).SetUnscaled();
  }
}

Sequence CurrenciesExplosionFeedback::Fly(const CurrencySO& currency, Vec3 from, Ref<RectTransform> to, bool spreads) {
  constexpr float Burst = 0.4f, Flight = 0.6f;  // seconds; all icons arrive before a run's result can close
  constexpr float Radius = 150;  // canvas units around the source
  SceneObject& icon = Instantiate(*FlyingRewardTemplate_, &Owner());
  Place(icon, from);
  PartOf<Image>(icon).SetSprite(currency.icon);
  const Ref<SceneObject> trail = &Instantiate(*TrailTemplate_, Trails_.Get());
  trail->SetPosition({Vec2(from), Trails_->Position().z});
  flying_.push_back({&icon, trail});

  // Append starts a step after the former one, and Join runs a step beside the one appended last:
  // the icon grows while it bursts out, then shrinks while it flies.
  Sequence way = StartSequence(&icon);
  way.Append(ScaleTo(icon, 1.15f, Burst).SetEase(Ease::OutCubic));
  // A single icon skips the burst and grows at its source. Several go in random directions,
  // shifted by a tenth of the way to the target. Without a visible target they shrink where they
  // are.
  if (spreads) {
    const float direction = RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(2 * Pi);
    const Vec3 aside = Radius * Owner().Scale().x * Vec3(std::cos(direction), std::sin(direction), 0);
    const Vec3 ahead = to ? 0.1f * (to->WorldCentre() - from) : Zero;
    way.Join(MoveTo(icon, from + ahead + aside, Burst).SetEase(Ease::OutQuad));
  }
  way.Append(ScaleTo(icon, 0, Flight).SetEase(Ease::InExpo));
  if (to) way.Join(MoveTo(icon, to->WorldCentre(), Flight).SetEase(Ease::InCubic));
  way.AppendCall([this, to, trail] {
    PartOf<ParticleSystem>(*trail).Stop();
    if (to) Arrive(to->Owner());
  });
  constexpr float Sparks = 0.5f;  // seconds
  // The trail and the flight stay for half a second after the arrival. Otherwise Rest could switch
  // off the sparks that Arrive has just started. The icon is destroyed first, so that Rest finds
  // its reference empty.
  way.AppendInterval(Sparks).AppendCall([this, icon = Ref(&icon), trail] {
    Destroy(icon);
    Destroy(trail);
    Rest();
  });
  return way;
}

void CurrenciesExplosionFeedback::Arrive(SceneObject& counter) {
  PunchScale(counter, Vec3(0.5f), 0.2f, 2).SetUnscaled();
  Sparks_->SetActive(true);
  // Only x and y come from the counter; the sparks keep their own depth.
  Place(*Sparks_, {Vec2(counter.Position()), Sparks_->Position().z});
  Sparks_->FindInChildren<ParticleSystem>()->Play();
}

void CurrenciesExplosionFeedback::Rest() {
  std::erase_if(flying_, [](const Flight& flight) { return !flight.Icon; });
  if (!flying_.empty()) return;
  for (const Ref<SceneObject>& effect : {Sparks_, Trails_})
    if (effect) effect->SetActive(false);  // null while the screen is destroyed
}

void CurrenciesExplosionFeedback::OnUpdate() {
  // The trails are children of Trails_ and not of the icons, so they have to be moved after them
  // in each frame.
  for (const Flight& flight : flying_)
    if (flight.Icon && flight.Trail) flight.Trail->SetPosition({Vec2(flight.Icon->Position()), Trails_->Position().z});
}

}  // namespace Vantor::Rewards
