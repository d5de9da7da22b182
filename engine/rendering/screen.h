#pragma once
#include <string>

struct SDL_Window;

namespace engine {

struct GraphicsDevice {
  std::string Name = "none", Vendor = "none", Version = "none";
};

// The window with its drawing context, or a picture in memory where there is no display (SDL_VIDEODRIVER=offscreen).
// Opened before the engine starts and closed after it ended; without one the game runs headless.
class Screen {
 public:
  // Throws InvalidOperation with the reason.
  Screen(const std::string& title, int width, int height);
  ~Screen();
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  int Width() const;  // pixels
  int Height() const;
  void Show();  // hands the drawn picture to the display
  void Finish();  // waits until everything is drawn: for measurements
  void SetVerticalSync(bool on);
  GraphicsDevice Device() const;

  SDL_Window* Window() const { return window_; }

 private:
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  bool synchronised_ = false;  // the display sets the pace
};
inline constinit Screen* screen = nullptr;  // null: headless

}  // namespace engine
