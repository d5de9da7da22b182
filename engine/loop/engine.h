#pragma once
#include <string>

namespace engine {

class Screen;

struct EngineOptions {
  bool Headless = false;  // no window, no drawing; the caller steps the clock
  int Width = 540, Height = 960;
  std::string DataFolder;  // where the game keeps its own files; empty: the user's
  std::string FirstScene;  // empty: starts with nothing in the world
};

// One start of the game. Making it creates all process-wide state, ending it resets everything: one process may start
// many times, one after another.
class Engine {
 public:
  explicit Engine(const EngineOptions& options);
  ~Engine();
  Engine(const Engine&) = delete;

  void HandleWindow(Screen& window);  // what it was told since the last frame
  void Frame(double seconds);  // the whole frame, see frame.cpp
  bool Paused() const { return paused_; }  // minimised
  void DrawAgain(Screen& window);  // while paused: if others have covered the window, or it has another size
  bool Draws = true;  // false: nobody looks at the next frame
  double DrawingSeconds() const { return drawingSeconds_; }  // that the last frame spent on drawing

  static void Quit(int result = 0);  // after this frame; what is not 0 tells the caller of the process that it failed
  static bool Quitting();
  static int Result();

  // Gives the system what the game no longer uses. Takes a millisecond or two, so not in the middle of a run.
  static void GiveBackMemory();

 private:
  void Pause(bool paused);
  void RunPhysics();
  void Draw();
  double physicsTime_ = 0, drawingSeconds_ = 0;
  bool paused_ = false, uncovered_ = false;
};

}  // namespace engine
