#pragma once
#include <cstdint>

namespace engine {

// The game's clocks. Game time follows the time scale; unscaled time goes on in a pause.
class Time {
 public:
  static float Delta();  // seconds of game time since the last frame; 0 in a pause
  static float UnscaledDelta();  // at most 0.1 with a window
  static double Now();
  static double UnscaledNow();
  static double Real();  // seconds since start-up by the clock on the wall; input times are told by it
  static double Wall();  // the same, also where the caller steps the clock: for measurements only
  static std::uint64_t Frame();

  static float Scale();
  static void SetScale(float scale);  // never below 0
  static float PhysicsStep();  // seconds of game time; 0 means that physics rests
  static void SetPhysicsStep(float seconds);
  static bool InPhysicsStep();
  static int TargetFrameRate();  // frames a second that a window shows at most; 0 or less: as many as the screen can
  static void SetTargetFrameRate(int framesPerSecond);

 private:
  friend class Engine;
  static void Reset();
  static void Advance(double seconds);
  static void SetRealClock(bool stepped);  // without a window the caller's steps are the wall clock too
  static void EnterPhysicsStep(bool inside);
};

}  // namespace engine
