#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/math/colour.h"

struct SDL_Window;

namespace engine {

struct GraphicsDevice {
  std::string Name = "none", Vendor = "none", Version = "none";
  int ShaderLevel = -1;  // version of the shading interface, 32 for 3.2; -1: unknown
  int Memory = -1;  // megabytes; -1: unknown
};

// The window with its drawing context, or a picture in memory where there is no display (SDL_VIDEODRIVER=offscreen).
// Opened before the engine starts and closed after it ended; without one the game runs headless.
class Screen {
 public:
  // Shows its ground at once: loading may take a while. Throws InvalidOperation with the reason.
  Screen(const std::string& title, int width, int height, Colour ground = {0, 0, 0, 1});
  ~Screen();
  Screen(const Screen&) = delete;
  Screen& operator=(const Screen&) = delete;

  int Width() const;  // pixels
  int Height() const;
  Colour Ground() const { return ground_; }  // where nothing is drawn
  void Begin();  // called before anything of the next picture is drawn
  std::uint32_t Framebuffer() const;  // the framebuffer that the picture is drawn into; 0: the window's own
  void Show();  // hands the drawn picture to the display
  // Waits for the drawing, so that the picture shows sooner. Call it when the game has nothing else to do.
  void Finish();
  void ShrinkToDisplay();  // makes a window that is larger than the display fit on it, in the same proportions
  void SetVerticalSync(bool on);
  int RefreshRate() const;  // pictures a second that the display shows

  // For a picture without movement: the next one may come so many seconds later, unless the player touches or types
  // something.
  void Rest(double seconds) { rest_ = seconds; }
  // Whether it rested before this frame, whose length then says nothing about the speed of the device.
  bool HasRested() const { return hasRested_; }
  GraphicsDevice Device() const;
  // Whether a software renderer draws, without a graphics chip.
  bool DrawnByProcessor() const { return drawnByProcessor_; }

  SDL_Window* Window() const { return window_; }

 private:
  friend int Play(const struct PlayOptions& options);
  bool Open(const char* title, int width, int height);
  void Close();
  void TakeRest();
  SDL_Window* window_ = nullptr;
  SDL_Window* hidden_ = nullptr;  // holds the context when a Presenter fills the window
  void* context_ = nullptr;
  Colour ground_;
  void* lastPicture_ = nullptr;  // GLsync behind the last picture
  double rest_ = 0;  // seconds by which the next picture may come later
  bool hasRested_ = false;
  bool synchronised_ = false;  // vertical sync sets the pace
  bool drawnByProcessor_ = false;
  std::unique_ptr<class Presenter> presenter_;  // only with a software renderer
};
inline constinit Screen* screen = nullptr;  // null: headless

}  // namespace engine
