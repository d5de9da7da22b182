#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <utility>

namespace engine {

static constexpr double Long = 1e6;  // seconds

Presenter::Presenter(SDL_Window* window)
    : window_(window), free_(SDL_CreateSemaphore(1)), sent_(SDL_CreateSemaphore(0)) {
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
  thread_ = std::thread(&Presenter::Present, this);
}

bool Presenter::Works() { return epoxy_has_gl_extension("GL_MESA_framebuffer_flip_y"); }

Presenter::~Presenter() {
  SDL_SemWait(free_);
  ends_ = true;
  SDL_SemPost(sent_);
  thread_.join();
  for (const Picture& picture : pictures_) {
    if (picture.Drawn) glDeleteSync(static_cast<GLsync>(picture.Drawn));
    glDeleteTextures(1, &picture.Texture);
    glDeleteFramebuffers(1, &picture.Frame);
    glDeleteFramebuffers(1, &picture.Copied);
  }
  glDeleteRenderbuffers(1, &depth_);
  SDL_DestroySemaphore(free_);
  SDL_DestroySemaphore(sent_);
}

void Presenter::Resize(Picture& picture, int width, int height) {
  if (!picture.Texture) {
    glGenTextures(1, &picture.Texture);
    glGenFramebuffers(1, &picture.Frame);
    glGenFramebuffers(1, &picture.Copied);
  }
  if (!depth_) glGenRenderbuffers(1, &depth_);
  picture.Width = width;
  picture.Height = height;
  glBindTexture(GL_TEXTURE_2D, picture.Texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  for (const std::uint32_t frame : {picture.Copied, picture.Frame}) {
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, picture.Texture, 0);
  }
  // Like the window's own picture, its upper row first: then it is copied as it is.
  glFramebufferParameteriMESA(GL_FRAMEBUFFER, GL_FRAMEBUFFER_FLIP_Y_MESA, GL_TRUE);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

void Presenter::Begin(int width, int height) {
  if (!std::exchange(begun_, true)) {
    current_ ^= 1;
    Send(pictures_[current_], Long);
    Send(pictures_[current_ ^ 1], 0);
  }
  Picture& picture = pictures_[current_];
  if (picture.Width != width || picture.Height != height) Resize(picture, width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, picture.Frame);
}

void Presenter::Show() {
  if (!std::exchange(begun_, false)) return;
  pictures_[current_].Drawn = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  glFlush();
  Send(pictures_[current_ ^ 1], 0);
}

void Presenter::Finish(double seconds) {
  if (Send(pictures_[current_ ^ 1], seconds)) Send(pictures_[current_], seconds);
}

// True when there is nothing left to send.
bool Presenter::Send(Picture& picture, double seconds) {
  const auto drawn = static_cast<GLsync>(picture.Drawn);
  if (!drawn) return true;
  if (glClientWaitSync(drawn, 0, static_cast<GLuint64>(seconds * 1e9)) == GL_TIMEOUT_EXPIRED) return false;
  if (SDL_SemWaitTimeout(free_, static_cast<Uint32>(seconds * 1000)) != 0) return false;
  glDeleteSync(drawn);
  picture.Drawn = nullptr;
  SDL_Surface* const surface = SDL_GetWindowSurface(window_);
  const bool fits = surface && surface->w == picture.Width && surface->h == picture.Height;
  if (fits) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Copied);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, picture.Width, picture.Height, GL_BGRA_EXT, GL_UNSIGNED_BYTE, surface->pixels);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Frame());
  }
  SDL_SemPost(fits ? sent_ : free_);  // the window may have changed since
  return true;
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
