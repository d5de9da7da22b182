#include "engine/rendering/screen.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <cstdlib>
#include <string_view>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/rendering/presenter.h"

namespace engine {

static InvalidOperation Refused(const char* what) {
  return InvalidOperation(std::string(what) + ": " + SDL_GetError());
}

Screen::Screen(const std::string& title, int width, int height, Colour ground) : ground_(ground) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Refused("There is no display");
  // SDL falls back to drawing into memory where there is no display; nobody could play that.
  if (!std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw InvalidOperation("There is no display to play on. Start the game from a desktop session.");
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  window_ = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (window_) context_ = SDL_GL_CreateContext(window_);
  if (!context_) {
    const InvalidOperation why = Refused("The window cannot be drawn into");
    if (window_) SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw why;
  }
  SetVerticalSync(true);
  drawnByProcessor_ =
      Device().Name.starts_with("llvmpipe") && std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
  if (drawnByProcessor_ && std::string_view(SDL_GetCurrentVideoDriver()) == "x11") presenter_ = Presenter::For(window_);
  Begin();
  glClearColor(ground.R, ground.G, ground.B, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  Show();
  screen = this;
}

Screen::~Screen() {
  screen = nullptr;
  SDL_GL_DeleteContext(context_);
  presenter_ = nullptr;
  SDL_DestroyWindow(window_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

int Screen::Width() const {
  int width = 0;
  SDL_GL_GetDrawableSize(window_, &width, nullptr);
  return width;
}
int Screen::Height() const {
  int height = 0;
  SDL_GL_GetDrawableSize(window_, nullptr, &height);
  return height;
}

void Screen::Begin() {
  if (presenter_) presenter_->Begin(Width(), Height());
}

std::uint32_t Screen::Frame() const { return presenter_ ? presenter_->Frame() : 0; }

void Screen::Show() {
  if (presenter_) return presenter_->Show();
  SDL_GL_SwapWindow(window_);
  if (synchronised_) return;
  // Nothing else holds back a picture in memory, or one without vertical sync: frames would queue up. The game may
  // prepare the next picture while this one is drawn, but no more.
  const GLsync thisPicture = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  glFlush();
  if (const auto last = static_cast<GLsync>(std::exchange(lastPicture_, thisPicture))) {
    glClientWaitSync(last, 0, GL_TIMEOUT_IGNORED);
    glDeleteSync(last);
  }
}

void Screen::SetVerticalSync(bool on) {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  synchronised_ = SDL_GL_SetSwapInterval(on ? 1 : 0) == 0 && on && driver != "offscreen";
}

void Screen::TakeRest() {
  const double seconds = std::exchange(rest_, 0);
  hasRested_ = seconds > 0;
  if (hasRested_) SDL_WaitEventTimeout(nullptr, static_cast<int>(seconds * 1000));
}

int Screen::RefreshRate() const {
  SDL_DisplayMode mode{};
  const bool known = SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode) == 0;
  return known && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

GraphicsDevice Screen::Device() const {
  const auto text = [](GLenum name) { return std::string(reinterpret_cast<const char*>(glGetString(name))); };
  return {text(GL_RENDERER), text(GL_VENDOR), text(GL_VERSION)};
}

}  // namespace engine
