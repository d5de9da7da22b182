#pragma once
#include <string>

namespace engine {

class Screen;

struct EngineOptions {
  bool Headless = false;  // no window, no drawing; the caller sets the length of each frame
  int Width = 540, Height = 960;  // size of the window in pixels
  std::string DataFolder;  // where the game keeps its own files; empty: the user's data folder
  std::string FirstScene;  // empty: starts without objects
};

// One start of the game. The constructor creates all process-wide state, the destructor resets it: one process may
// start the game many times, one after another.
class Engine {
 public:
  explicit Engine(const EngineOptions& options);
  ~Engine();
  Engine(const Engine&) = delete;

  void HandleWindow(Screen& window);  // events of the window since the last frame
  void Frame(double seconds);  // runs one whole frame of this length, see frame.cpp
  bool Paused() const { return paused_; }  // the window is minimised or has lost the focus
  void DrawAgain(Screen& window);  // call it while paused: draws a frame only when the window was uncovered or resized
  bool Draws = true;  // false: the next frame is only drawn if the renderer keeps it
  double DrawingSeconds() const { return drawingSeconds_; }  // seconds that the last frame spent on drawing

  static void Quit(int result = 0);  // ends after this frame; `result` is the exit code of the process, 0 for success
  static bool Quitting();
  static int Result();

  // Gives unused memory back to the system. Takes 1 to 2 ms, so not in the middle of a run.
  static void GiveBackMemory();

 private:
  void Pause(bool paused);
  void RunPhysics();
  void Draw();
  double physicsTime_ = 0, drawingSeconds_ = 0;
  bool paused_ = false, uncovered_ = false;
};

}  // namespace engine
