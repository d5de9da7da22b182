#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <thread>

struct SDL_semaphore;
struct SDL_Window;

namespace engine {

// Hands finished pictures to the window on a thread of its own, while the game draws the next one. For a processor that
// draws by itself: the window's own picture cannot be drawn into before the display has taken the last one.
class Presenter {
 public:
  // Null where the driver lacks what it takes. The current context stays the game's, but leaves the window.
  static std::unique_ptr<Presenter> For(SDL_Window* window);
  ~Presenter();  // when the game's context is gone

  void Begin(int width, int height);  // from now on the next picture is drawn; waits while two are still to be seen
  void Show();  // nothing happens unless one was begun
  std::uint32_t Frame() const { return pictures_[current_].Frame; }  // that is drawn into

 private:
  struct Picture {
    std::uint32_t Texture = 0, Frame = 0;
    int Width = 0, Height = 0;
    void* Drawn = nullptr;  // passed when the processor is done with it; null ends the thread
  };
  Presenter();
  void Resize(Picture& picture, int width, int height);
  void Present();

  SDL_Window* window_ = nullptr;
  SDL_Window* hidden_ = nullptr;  // a context needs one, and two threads must not share it
  void* context_ = nullptr;  // of the thread
  std::array<Picture, 2> pictures_;  // in turn
  int current_ = 0;
  bool begun_ = false;
  std::uint32_t depth_ = 0;
  SDL_semaphore* free_ = nullptr;  // counts pictures that may be drawn, the other one those to be seen
  SDL_semaphore* finished_ = nullptr;
  std::thread thread_;
};

}  // namespace engine
