#pragma once
#include <limits>

#include "engine/loop/time.h"
#include "game/names.h"

namespace Vantor::UI {

// Presses that follow each other quickly. All of them are meant for the screen on which the first of them came.
struct PressSeries {
  static constexpr double Never = -std::numeric_limits<double>::infinity();

  void Add() {
    if (!GoesOn()) BeganAt = Time::Real();
    LastAt = Time::Real();
  }
  bool GoesOn() const { return Time::Real() - LastAt < Pause; }
  bool GoesOnSince(double time) const { return BeganAt <= time && GoesOn(); }  // since that real time or before

  double Pause;  // seconds; a press after a longer pause begins a new series
  double BeganAt = Never, LastAt = Never;  // real times
};

}  // namespace Vantor::UI
