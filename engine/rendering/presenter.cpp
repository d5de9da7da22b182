#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <utility>

#include "engine/rendering/shared_picture.h"

namespace engine {

bool Presenter::Works() {
  SDL_DisplayMode mode{};  // a display with fewer colours has another pixel format
  return SDL_GetDesktopDisplayMode(0, &mode) == 0 && mode.format == SDL_PIXELFORMAT_RGB888 && SharedPicture::Works();
}

Presenter::Presenter(SDL_Window* window)
    : window_(window), free_(SDL_CreateSemaphore(pictures_.size())), sent_(SDL_CreateSemaphore(0)) {
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  glGenRenderbuffers(1, &depth_);
  thread_ = std::thread(&Presenter::Present, this);
}

Presenter::~Presenter() {
  TakeAll();
  ends_ = true;
  SDL_SemPost(sent_);
  thread_.join();
  pictures_ = {};
  glDeleteRenderbuffers(1, &depth_);
  SDL_DestroySemaphore(free_);
  SDL_DestroySemaphore(sent_);
}

std::uint32_t Presenter::Frame() const { return pictures_[current_]->Frame(); }

// Waits until the thread has handed all pictures to the window, so that none is in use.
void Presenter::TakeAll() {
  Finish();
  for (std::size_t i = isBegun_ ? 1 : 0; i < pictures_.size(); ++i) SDL_SemWait(free_);
  glFinish();
}

void Presenter::Resize(int width, int height) {
  TakeAll();
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  for (auto& picture : pictures_) picture = std::make_unique<SharedPicture>(width, height, depth_);
  for (std::size_t i = 1; i < pictures_.size(); ++i) SDL_SemPost(free_);
  isFirst_ = true;
}

void Presenter::Begin(int width, int height) {
  if (drawn_ && glClientWaitSync(static_cast<GLsync>(drawn_), 0, 0) == GL_ALREADY_SIGNALED) Finish();
  if (!std::exchange(isBegun_, true)) {
    SDL_SemWait(free_);
    current_ = (current_ + 1) % pictures_.size();
  }
  const SharedPicture* const picture = pictures_[current_].get();
  if (!picture || picture->Width() != width || picture->Height() != height) Resize(width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, Frame());
}

void Presenter::Show() {
  if (!std::exchange(isBegun_, false)) return;
  const GLsync drawn = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  glFlush();
  Finish();  // hands the previous picture over
  drawn_ = drawn;
  // Shows the first picture of a new size at once: until it comes, the window shows a part of the old one.
  if (std::exchange(isFirst_, false)) Finish();
}

void Presenter::Finish() {
  const auto drawn = static_cast<GLsync>(std::exchange(drawn_, nullptr));
  if (!drawn) return;
  glClientWaitSync(drawn, 0, GL_TIMEOUT_IGNORED);
  glDeleteSync(drawn);
  {
    const std::scoped_lock lock(surfaceInUse_);
    surface_ = SDL_GetWindowSurface(window_);  // a new one when the window has changed its size
  }
  SDL_SemPost(sent_);
}

void Presenter::Present() {
  for (std::size_t next = 1;; next = (next + 1) % pictures_.size()) {
    SDL_SemWait(sent_);
    if (ends_) break;
    const std::scoped_lock lock(surfaceInUse_);
    const SharedPicture& picture = *pictures_[next];
    const SDL_Rect all{0, 0, picture.Width(), picture.Height()};  // not the window's size, which may grow at any moment
    const bool fits = surface_ && surface_->w == all.w && surface_->h == all.h;
    if (fits) picture.Read(static_cast<std::uint32_t*>(surface_->pixels), surface_->pitch / 4);
    SDL_SemPost(free_);
    if (fits) SDL_UpdateWindowSurfaceRects(window_, &all, 1);
  }
  SDL_TLSCleanup();
}

}  // namespace engine
