#pragma once
#include <cstdint>
#include <thread>

struct SDL_semaphore;
struct SDL_Window;

namespace engine {

// Hands finished pictures to the window on a thread of its own, while the game goes on. For a processor that draws by
// itself: a window's own picture cannot be drawn into before the display has taken the last one. The thread asks
// nothing of the driver: with two that do, it would crash now and then.
class Presenter {
 public:
  static bool Works();  // with the driver of the current context
  explicit Presenter(SDL_Window* window);  // one that no driver draws into
  ~Presenter();  // while the game's context is current

  void Begin(int width, int height);  // from now on the next picture is drawn; the last one goes to the window first
  void Finish();  // sends what is drawn now: waits for the processor; nothing happens when the window has it
  std::uint32_t Frame() const { return frame_; }  // that is drawn into

 private:
  void Resize(int width, int height);
  void Present();

  SDL_Window* window_;
  int width_ = 0, height_ = 0;
  std::uint32_t texture_ = 0, depth_ = 0, frame_ = 0;
  std::uint32_t readFrom_ = 0;  // the same picture, as it lies in memory
  bool isUnseen_ = false;
  bool ends_ = false;
  SDL_semaphore* free_;  // the display has taken the last one
  SDL_semaphore* sent_;
  std::thread thread_;
};

}  // namespace engine
