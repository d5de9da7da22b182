#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <thread>

struct SDL_semaphore;
struct SDL_Surface;
struct SDL_Window;

namespace engine {

// Hands finished pictures to the window on a thread of its own, while the game draws the next one. For a processor that
// draws by itself: a window's own picture cannot be drawn into before the display has taken the last one. The thread
// asks nothing of the driver, which isn't made for two at once.
class Presenter {
 public:
  static bool Works();  // with the driver of the current context
  explicit Presenter(SDL_Window* window);  // one that no driver draws into
  ~Presenter();  // while the game's context is current

  void Begin(int width, int height);  // from now on the next picture is drawn; one that is still to be seen goes first
  void Show();  // nothing happens unless one was begun
  void Finish(double seconds);  // sends it on its way, if it is done by then: there is nothing else to do
  std::uint32_t Frame() const { return pictures_[current_].Frame; }  // that is drawn into

 private:
  struct Picture {
    std::uint32_t Texture = 0, Frame = 0, Copied = 0;  // the frame that it is drawn into, and the one it is read from
    int Width = 0, Height = 0;
    void* Drawn = nullptr;  // passed when the processor is done with it; null when it is on its way
  };
  void Resize(Picture& picture, int width, int height);
  bool Send(Picture& picture, double seconds);
  void Present();

  SDL_Window* window_ = nullptr;
  std::array<Picture, 2> pictures_;  // in turn
  int current_ = 0;
  bool begun_ = false, ends_ = false;
  std::uint32_t depth_ = 0;
  SDL_semaphore* free_ = nullptr;  // the display has taken the last one
  SDL_semaphore* sent_ = nullptr;
  std::thread thread_;
};

}  // namespace engine
