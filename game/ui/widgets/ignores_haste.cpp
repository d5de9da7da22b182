/*
 * Stamps in real time when a button appeared and until when it rests; a disabled mark reports no
 * rest.
 */
#include "game/ui/widgets/ignores_haste.h"

#include "engine/loop/time.h"

namespace Vantor::UI {

void IgnoresHaste::AppearNow() { appearedAt_ = Time::Real(); }

void IgnoresHaste::Rest() {
  constexpr double Lasts = 3;  // seconds
  restsUntil_ = Time::Real() + Lasts;
}
double IgnoresHaste::RestsFor() const { return Enabled() ? restsUntil_ - Time::Real() : 0; }

}  // namespace Vantor::UI
