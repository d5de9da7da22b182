#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <mutex>
#include <thread>

struct SDL_semaphore;
struct SDL_Surface;
struct SDL_Window;

namespace engine {

class SharedPicture;

// Brings pictures into the window on a thread of its own, while the game draws the next one. For a processor that draws
// by itself: a window's own picture cannot be drawn into before the display has taken the last one. The thread asks
// nothing of the driver: with two that do, it would crash now and then.
class Presenter {
 public:
  static bool Works();  // with the driver of the current context
  explicit Presenter(SDL_Window* window);  // one that no driver draws into
  ~Presenter();  // while the game's context is current

  void Begin(int width, int height);  // from now on the next picture is drawn
  void Show();  // no more is added to it; the window gets it at the next call for which the processor has drawn it
  void Finish();  // the window gets it now: waits for the processor
  std::uint32_t Frame() const;  // that is drawn into

 private:
  void TakeAll();
  void Resize(int width, int height);
  void Present();

  SDL_Window* window_;
  std::uint32_t depth_ = 0;
  // By turns: the window gets one, the processor draws another, and the game prepares the third.
  std::array<std::unique_ptr<SharedPicture>, 3> pictures_;
  std::size_t current_ = 0;
  bool isBegun_ = false;
  bool isFirst_ = false;  // of its size
  void* drawn_ = nullptr;  // tells when the processor has drawn the one that was shown last
  bool ends_ = false;
  SDL_semaphore* free_;  // pictures that may be drawn into
  SDL_semaphore* sent_;  // pictures that the window has yet to get
  std::mutex surfaceInUse_;
  SDL_Surface* surface_ = nullptr;  // the window's
  std::thread thread_;
};

}  // namespace engine
