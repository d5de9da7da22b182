#pragma once
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Game events that the framework itself uses. They get their numbers after the first scene has loaded.
struct CoreEvents {
  inline static int GainScore = 0;  // reported with each update of the distance; its value is the score gained
  inline static int BeginHoldGesture = 0;  // the player holds a finger down, for example to glide
  inline static int EndHoldGesture = 0;
  inline static int JumpPadUsed = 0;
  inline static int JunctionTaken = 0;
  inline static int TapGesture = 0;  // the player taps, for example to let the pet shoot

  static void Register();
};

}  // namespace Ostrel::Nembra::GameCore
