/*
 * Holds the game's clocks in one process-wide struct. Engine resets it at each start and advances
 * it once at the top of each frame, so readers see the same game time throughout that frame; only
 * the wall clock moves on in between.
 */
#include "engine/loop/time.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace engine {

namespace {

struct Clocks {
  double Now = 0, UnscaledNow = 0;
  float Delta = 0, UnscaledDelta = 0, Scale = 1, PhysicsStep = 0.02f;
  std::uint64_t Frame = 0;
  int TargetFrameRate = 0;
  bool Stepped = true, InPhysicsStep = false, VerticalSync = true;
  std::chrono::steady_clock::time_point Start = std::chrono::steady_clock::now();
};
Clocks& All() {
  static Clocks clocks;
  return clocks;
}

}  // namespace

float Time::Delta() { return All().Delta; }
float Time::UnscaledDelta() { return All().UnscaledDelta; }
double Time::Now() { return All().Now; }
double Time::UnscaledNow() { return All().UnscaledNow; }
std::uint64_t Time::Frame() { return All().Frame; }
float Time::Scale() { return All().Scale; }
float Time::PhysicsStep() { return All().PhysicsStep; }
bool Time::InPhysicsStep() { return All().InPhysicsStep; }
int Time::TargetFrameRate() { return All().TargetFrameRate; }
bool Time::VerticalSync() { return All().VerticalSync; }
bool Time::IsStepped() { return All().Stepped; }

// When stepped, this is the sum of the frame lengths, so scripted input falls on the same frames
// however fast the machine is.
double Time::Real() { return All().Stepped ? All().UnscaledNow : Wall(); }

double Time::Wall() { return std::chrono::duration<double>(std::chrono::steady_clock::now() - All().Start).count(); }

void Time::SetScale(float scale) {
  constexpr float Most = 100;  // physics would take minutes to follow a frame of much more
  // NaN fails the first comparison and gives 0. Infinity gives 0 too, not the maximum, while 250
  // becomes 100.
  All().Scale = scale > 0 && std::isfinite(scale) ? std::min(scale, Most) : 0;
}
void Time::SetPhysicsStep(float seconds) { All().PhysicsStep = seconds > 0 && std::isfinite(seconds) ? seconds : 0; }

void Time::SetTargetFrameRate(int framesPerSecond) { All().TargetFrameRate = framesPerSecond; }

void Time::SetVerticalSync(bool on) { All().VerticalSync = on; }

// Start is taken anew, so Wall begins at 0 again. Stepped returns to true, so SetStepped has to
// come afterwards.
void Time::Reset() { All() = {}; }
void Time::SetStepped(bool stepped) { All().Stepped = stepped; }
void Time::EnterPhysicsStep(bool inside) { All().InPhysicsStep = inside; }

void Time::Advance(double seconds) {
  Clocks& clocks = All();
  ++clocks.Frame;
  clocks.UnscaledDelta = static_cast<float>(seconds);
  // A frame of 0.1 s at scale 0.5 adds 0.05 to Now and 0.1 to UnscaledNow.
  clocks.Delta = clocks.UnscaledDelta * clocks.Scale;
  clocks.UnscaledNow += seconds;
  clocks.Now += seconds * clocks.Scale;
}

}  // namespace engine
