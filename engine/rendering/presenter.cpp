#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <utility>

namespace engine {

Presenter::Presenter() : free_(SDL_CreateSemaphore(2)), finished_(SDL_CreateSemaphore(0)) {}

std::unique_ptr<Presenter> Presenter::For(SDL_Window* window) {
  if (!epoxy_has_gl_extension("GL_MESA_framebuffer_flip_y")) return nullptr;
  const SDL_GLContext game = SDL_GL_GetCurrentContext();
  std::unique_ptr<Presenter> presenter(new Presenter);
  presenter->window_ = window;
  presenter->hidden_ = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 1);
  if (presenter->hidden_) presenter->context_ = SDL_GL_CreateContext(window);
  SDL_GL_SetAttribute(SDL_GL_SHARE_WITH_CURRENT_CONTEXT, 0);
  if (!presenter->context_ || SDL_GL_MakeCurrent(presenter->hidden_, game) != 0) {
    SDL_GL_MakeCurrent(window, game);
    return nullptr;
  }
  presenter->thread_ = std::thread(&Presenter::Present, presenter.get());
  return presenter;
}

Presenter::~Presenter() {
  SDL_SemPost(finished_);
  if (thread_.joinable()) thread_.join();
  if (context_) SDL_GL_DeleteContext(context_);
  if (hidden_) SDL_DestroyWindow(hidden_);
  SDL_DestroySemaphore(free_);
  SDL_DestroySemaphore(finished_);
}

// A texture like the window's own picture, its upper row first: then it is copied as it is, which takes 0.1 ms. Turned
// over, it would be drawn anew, which takes 5.
static void DrawInto(std::uint32_t frame, std::uint32_t texture) {
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  glFramebufferParameteriMESA(GL_FRAMEBUFFER, GL_FRAMEBUFFER_FLIP_Y_MESA, GL_TRUE);
}

void Presenter::Resize(Picture& picture, int width, int height) {
  if (!picture.Texture) {
    glGenTextures(1, &picture.Texture);
    glGenFramebuffers(1, &picture.Frame);
  }
  if (!depth_) glGenRenderbuffers(1, &depth_);
  picture.Width = width;
  picture.Height = height;
  glBindTexture(GL_TEXTURE_2D, picture.Texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  DrawInto(picture.Frame, picture.Texture);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth_);
}

void Presenter::Begin(int width, int height) {
  if (!std::exchange(begun_, true)) {
    current_ ^= 1;
    SDL_SemWait(free_);
  }
  Picture& picture = pictures_[current_];
  if (picture.Width != width || picture.Height != height) Resize(picture, width, height);
  glBindFramebuffer(GL_FRAMEBUFFER, picture.Frame);
}

void Presenter::Show() {
  if (!std::exchange(begun_, false)) return;
  pictures_[current_].Drawn = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  glFlush();
  SDL_SemPost(finished_);
}

void Presenter::Present() {
  SDL_GL_MakeCurrent(window_, context_);
  std::uint32_t frame = 0;
  glGenFramebuffers(1, &frame);
  for (int next = 1;; next ^= 1) {
    SDL_SemWait(finished_);
    Picture& picture = pictures_[next];
    const auto drawn = static_cast<GLsync>(std::exchange(picture.Drawn, nullptr));
    if (!drawn) break;
    glClientWaitSync(drawn, 0, GL_TIMEOUT_IGNORED);
    glDeleteSync(drawn);
    DrawInto(frame, picture.Texture);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, picture.Width, picture.Height, 0, 0, picture.Width, picture.Height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
    glFinish();
    SDL_SemPost(free_);
    SDL_GL_SwapWindow(window_);
  }
  SDL_GL_MakeCurrent(window_, nullptr);
  SDL_TLSCleanup();
}

}  // namespace engine
