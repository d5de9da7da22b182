#pragma once
#include <cstdint>

namespace engine {

// The game's clocks, in seconds. Game time follows the time scale; unscaled time goes on in a pause.
class Time {
 public:
  static float Delta();  // seconds of game time since the last frame; 0 in a pause
  static float UnscaledDelta();  // length of the frame; at most 0.1 with a window
  static double Now();  // game time since the start
  static double UnscaledNow();
  static double Real();  // seconds of the real clock since the start; the times of input events are on this clock
  static double Wall();  // like Real, but also real where the caller sets the length of frames: for measurements only
  static bool IsStepped();  // true without a window: the caller sets the length of frames, and Real follows it
  static std::uint64_t Frame();  // number of the current frame

  static float Scale();
  // 1 is normal speed, 100 the most. Anything below 0 or not finite counts as 0.
  static void SetScale(float scale);
  static float PhysicsStep();  // seconds of game time; 0: physics stands still
  static void SetPhysicsStep(float seconds);  // anything below 0 or not finite counts as 0
  static bool InPhysicsStep();
  static int TargetFrameRate();  // most frames a second in a window; 0 or less: as many as the display shows
  static void SetTargetFrameRate(int framesPerSecond);
  // Without vertical sync a window also shows more frames than the display, and as many as it can at a target of -1.
  static bool VerticalSync();
  static void SetVerticalSync(bool on);

 private:
  friend class Engine;
  static void Reset();
  static void Advance(double seconds);
  static void SetStepped(bool stepped);
  static void EnterPhysicsStep(bool inside);
};

}  // namespace engine
