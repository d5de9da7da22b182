/*
 * Mirrors red, green and blue around 0.5 and leaves alpha as it is.
 */
#pragma once
#include "engine/math/colour.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct ColorHelpers {
  static Colour Invert(Colour colour) { return {1 - colour.R, 1 - colour.G, 1 - colour.B, colour.A}; }
};

}  // namespace Ostrel::Nembra::Utilities
