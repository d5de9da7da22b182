/*
 * Turns a share of time into a share of the way along a chosen curve, and lists the curves by
 * name. Most curves come from a handful of rising functions, which In, Out and InOut use as they
 * are, turned about, or as two joined halves. Eased settles both ends first, so the formulas get
 * only shares between 0 and 1.
 */
#include "engine/tweens/ease.h"

#include <cmath>

#include "engine/math/vector.h"

namespace engine {

// The argument only selects the overload. The table is static, so the span stays valid after the
// call.
std::span<const std::pair<std::string_view, Ease>> NamesOf(Ease) {
  using enum Ease;
  static constexpr std::pair<std::string_view, Ease> names[] = {
      {"Linear", Linear},         {"InSine", InSine},         {"OutSine", OutSine},     {"InOutSine", InOutSine},
      {"InQuad", InQuad},         {"OutQuad", OutQuad},       {"InOutQuad", InOutQuad}, {"InCubic", InCubic},
      {"OutCubic", OutCubic},     {"InOutCubic", InOutCubic}, {"InQuart", InQuart},     {"OutQuart", OutQuart},
      {"InOutQuart", InOutQuart}, {"InQuint", InQuint},       {"OutQuint", OutQuint},   {"InOutQuint", InOutQuint},
      {"InExpo", InExpo},         {"OutExpo", OutExpo},       {"InOutExpo", InOutExpo}, {"InCirc", InCirc},
      {"OutCirc", OutCirc},       {"InOutCirc", InOutCirc},   {"InBack", InBack},       {"OutBack", OutBack},
      {"InOutBack", InOutBack},   {"OutElastic", OutElastic}, {"OutBounce", OutBounce}};
  return names;
}

namespace {

// Each family is written once, as its In form. Out mirrors it, and InOut joins both halves.
using Rise = float (*)(float);

float Sine(float t) { return 1 - std::cos(t * Pi / 2); }
template <int N>
float Power(float t) {
  float result = 1;
  for (int i = 0; i < N; ++i) result *= t;
  return result;
}
// At 0 the power would still give about 0.001, so 0 is returned outright.
float Expo(float t) { return t <= 0 ? 0 : std::pow(2.f, 10 * t - 10); }
float Circ(float t) { return 1 - std::sqrt(1 - t * t); }
// Negative until t is about 0.63, which makes the swing beyond the start: 0.4 gives about -0.1.
float Back(float t) { return t * t * (2.70158f * t - 1.70158f); }

float In(Rise rise, float t) { return rise(t); }
// Runs the curve backward and upside down: Power<2> at 0.25 gives 1 - 0.75² = 0.4375.
float Out(Rise rise, float t) { return 1 - rise(1 - t); }
// Each half runs the whole curve at double speed and half height: Power<2> gives 0.125 at 0.25 and
// 0.875 at 0.75, and the halves meet at 0.5.
float InOut(Rise rise, float t) { return t < 0.5f ? rise(2 * t) / 2 : 1 - rise(2 - 2 * t) / 2; }

// A sine that swings around 1 and halves with each tenth of the time. The shift of 0.75 makes it
// begin at 0.
float Elastic(float t) { return 1 + std::pow(2.f, -10 * t) * std::sin((t * 10 - 0.75f) * 2 * Pi / 3); }
// Four parabolas of equal steepness. The first reaches 1 at t = 1 / 2.75, since K is D squared;
// the later ones dip to 0.75, 0.9375 and 0.984375 between hits.
float Bounce(float t) {
  constexpr float K = 7.5625f, D = 2.75f;
  if (t < 1 / D) return K * t * t;
  if (t < 2 / D) return t -= 1.5f / D, K * t * t + 0.75f;
  if (t < 2.5f / D) return t -= 2.25f / D, K * t * t + 0.9375f;
  return t -= 2.625f / D, K * t * t + 0.984375f;
}

}  // namespace

float Eased(Ease ease, float t) {
  // Written as a negation so that not-a-number gives 0 too.
  if (!(t > 0)) return 0;
  if (t >= 1) return 1;
  switch (ease) {
    using enum Ease;
    case Linear: return t;
    case InSine: return In(Sine, t);
    case OutSine: return Out(Sine, t);
    case InOutSine: return InOut(Sine, t);
    case InQuad: return In(Power<2>, t);
    case OutQuad: return Out(Power<2>, t);
    case InOutQuad: return InOut(Power<2>, t);
    case InCubic: return In(Power<3>, t);
    case OutCubic: return Out(Power<3>, t);
    case InOutCubic: return InOut(Power<3>, t);
    case InQuart: return In(Power<4>, t);
    case OutQuart: return Out(Power<4>, t);
    case InOutQuart: return InOut(Power<4>, t);
    case InQuint: return In(Power<5>, t);
    case OutQuint: return Out(Power<5>, t);
    case InOutQuint: return InOut(Power<5>, t);
    case InExpo: return In(Expo, t);
    case OutExpo: return Out(Expo, t);
    case InOutExpo: return InOut(Expo, t);
    case InCirc: return In(Circ, t);
    case OutCirc: return Out(Circ, t);
    case InOutCirc: return InOut(Circ, t);
    case InBack: return In(Back, t);
    case OutBack: return Out(Back, t);
    case InOutBack: return InOut(Back, t);
    case OutElastic: return Elastic(t);
    case OutBounce: return Bounce(t);
  }
  // A value outside the enum moves evenly.
  return t;
}

}  // namespace engine
