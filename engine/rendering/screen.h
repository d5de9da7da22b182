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
  void DrawAhead();  // where the processor draws, its other cores begin with what they have been told so far
  void SetVerticalSync(bool on);
  int RefreshRate() const;  // pictures a second that the display shows
  GraphicsDevice Device() const;

  SDL_Window* Window() const { return window_; }

 private:
  SDL_Window* window_ = nullptr;
  void* context_ = nullptr;
  void* lastPicture_ = nullptr;  // tells when the one shown last is drawn
  bool synchronised_ = false;  // the display sets the pace
  bool waits_ = false;  // for the processor, which draws in place of a graphics chip
};
inline constinit Screen* screen = nullptr;  // null: headless

}  // namespace engine
