/*
 * Scales an object up to the reach of a splash, holds it there and scales it down again.
 * PlaySplashAnimation picks the object and starts GrowAndShrink on the owner, which awaits Resize
 * once for each direction. The routines get copies of the curves and a Ref to the object, so they
 * use no member of the effect while they run.
 */
#include "game/runner/strikes/splash_damage_visual_effect.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"

namespace Vantor {

void SplashDamageVisualEffect::Describe(TypeBuilder<SplashDamageVisualEffect>& type) {
  type.Field("EffectRoot", &SplashDamageVisualEffect::EffectRoot_)
      .Field("GrowCurve", &SplashDamageVisualEffect::GrowCurve_)
      .Field("ShrinkCurve", &SplashDamageVisualEffect::ShrinkCurve_)
      .Field("EffectScaleFactor", &SplashDamageVisualEffect::EffectScaleFactor_);
}

// The routine runs on the owner, so it may outlive the effect.
static Routine Resize(Ref<SceneObject> root, Curve curve, float from, float to, float seconds) {
  // Zero would divide zero by zero in the first round, and a negative time would never bring the
  // share to 1.
  if (seconds <= 0) seconds = 0.1f;
  for (const double start = Time::Now(); root; co_await NextFrame()) {
    const float share = std::min(static_cast<float>(Time::Now() - start) / seconds, 1.f);
    // The curve gives the way from one size to the other: from 1 to 5, a curve value of 0.25 gives
    // scale 2.
    root->SetLocalScale(Vec3(from + std::clamp(curve.At(share), 0.f, 1.f) * (to - from)));
    if (share == 1) co_return;
  }
}

static Routine GrowAndShrink(Ref<SceneObject> root, Curve grow, Curve shrink, float size, float growSeconds,
                             float holdSeconds, float shrinkSeconds) {
  constexpr float Least = 0.01f;
  co_await Resize(root, std::move(grow), Least, size, growSeconds);
  if (holdSeconds > 0) co_await Seconds(holdSeconds);
  co_await Resize(root, std::move(shrink), size, Least, shrinkSeconds);
  // Without this the object would keep the tiny scale of the shrunk effect.
  if (root) root->SetLocalScale(One);
}

void SplashDamageVisualEffect::PlaySplashAnimation(Component* owner, float maxRadius, float growSeconds,
                                                   float holdSeconds, float shrinkSeconds) {
  if (!owner) {
    return LogError("SplashDamageVisualEffect requires coroutine owner, but null was passed in. Effect will not play.",
                    this);
  }
  const Ref<SceneObject> root = EffectRoot_ ? EffectRoot_ : Ref(&Owner());
  owner->StartRoutine(GrowAndShrink(root, GrowCurve_, ShrinkCurve_, maxRadius * EffectScaleFactor_, growSeconds,
                                    holdSeconds, shrinkSeconds));
}

}  // namespace Vantor
