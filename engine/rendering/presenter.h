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

// Copies finished pictures into the window on a thread of its own, while the game draws the next one. For software
// renderers: the window's own picture cannot be drawn into before the display has taken the last one. The thread never
// calls the driver, which crashes now and then when two threads do.
class Presenter {
 public:
  static bool Works();  // whether the display and the driver of the current context allow a Presenter
  explicit Presenter(SDL_Window* window);  // a window without a drawing context
  ~Presenter();  // may run only while the game's drawing context is current

  void Begin(int width, int height);  // begins the next picture
  void Show();  // ends the picture; the window gets it at the next call of Show or Finish
  void Finish();  // waits until the picture is drawn, and gives it to the window
  std::uint32_t Frame() const;  // the framebuffer of the current picture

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
  bool isFirst_ = false;  // no picture of this size was shown yet
  void* drawn_ = nullptr;  // GLsync behind the picture that was shown last
  bool ends_ = false;
  SDL_semaphore* free_;  // pictures that may be drawn into
  SDL_semaphore* sent_;  // pictures that the window has yet to get
  std::mutex surfaceInUse_;
  SDL_Surface* surface_ = nullptr;  // the pixels of the window
  std::thread thread_;
};

}  // namespace engine
