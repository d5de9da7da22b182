#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <utility>

namespace engine {

// Pictures are copied as they are: a display with fewer colours takes less memory for each pixel.
bool Presenter::Works() {
  SDL_DisplayMode mode{};
  return SDL_GetDesktopDisplayMode(0, &mode) == 0 && mode.format == SDL_PIXELFORMAT_RGB888 &&
         epoxy_has_gl_extension("GL_MESA_framebuffer_flip_y");
}

Presenter::Presenter(SDL_Window* window)
    : window_(window), free_(SDL_CreateSemaphore(1)), sent_(SDL_CreateSemaphore(0)) {
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  glGenTextures(1, &texture_);
  glGenRenderbuffers(1, &depth_);
  glGenFramebuffers(1, &frame_);
  glGenFramebuffers(1, &readFrom_);
  thread_ = std::thread(&Presenter::Present, this);
}

Presenter::~Presenter() {
  SDL_SemWait(free_);
  ends_ = true;
  SDL_SemPost(sent_);
  thread_.join();
  glDeleteFramebuffers(1, &readFrom_);
  glDeleteFramebuffers(1, &frame_);
  glDeleteRenderbuffers(1, &depth_);
  glDeleteTextures(1, &texture_);
  SDL_DestroySemaphore(free_);
  SDL_DestroySemaphore(sent_);
}

void Presenter::Resize(int width, int height) {
  width_ = width;
  height_ = height;
  glBindTexture(GL_TEXTURE_2D, texture_);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  for (const std::uint32_t frame : {readFrom_, frame_}) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
  }
  // Like a window's own picture, its upper row first: then it is copied as it is.
  glFramebufferParameteriMESA(GL_FRAMEBUFFER, GL_FRAMEBUFFER_FLIP_Y_MESA, GL_TRUE);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

void Presenter::Begin(int width, int height) {
  Finish();
  if (width_ != width || height_ != height) Resize(width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, frame_);
  isUnseen_ = true;
}

void Presenter::Finish() {
  if (!std::exchange(isUnseen_, false)) return;
  SDL_SemWait(free_);
  SDL_Surface* const surface = SDL_GetWindowSurface(window_);
  const bool fits = surface && surface->w == width_ && surface->h == height_;  // the window may have changed since
  if (fits) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, readFrom_);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width_, height_, GL_BGRA_EXT, GL_UNSIGNED_BYTE, surface->pixels);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_);
  }
  SDL_SemPost(fits ? sent_ : free_);
}

void Presenter::Present() {
  while (true) {
    SDL_SemWait(sent_);
    if (ends_) break;
    SDL_UpdateWindowSurface(window_);
    SDL_SemPost(free_);
  }
  SDL_TLSCleanup();
}

}  // namespace engine
