#include "engine/rendering/screen.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/rendering/presenter.h"
#include "engine/rendering/window_ground.h"

namespace engine {

static InvalidOperation Refused(const char* what) {
  return InvalidOperation(std::string(what) + ": " + SDL_GetError());
}

Screen::Screen(const std::string& title, int width, int height, Colour ground) : ground_(ground) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) throw Refused("There is no display");
  // Without a display SDL falls back to drawing into memory, and the player would see no window.
  if (!std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    throw InvalidOperation("There is no display to play on. Start the game from a desktop session.");
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  if (!Open(title.c_str(), width, height)) {
    const InvalidOperation why = Refused("The window cannot be drawn into");
    Close();
    throw why;
  }
  SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER);  // the game can do without gamepads if this fails
  SetVerticalSync(true);
  Begin();
  glClearColor(ground.R, ground.G, ground.B, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  Show();
  Finish();
  screen = this;
  // A library that loses the display calls exit() on any thread. The process must end at once: otherwise the game would
  // run on while its objects are destroyed, and could save incomplete data.
  std::atexit([] {
    if (screen) std::_Exit(EXIT_FAILURE);
  });
}

Screen::~Screen() {
  screen = nullptr;
  SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
  Close();
}

// A software renderer would take every core, but the game and its presenter need some, too.
static void LeaveCoresToTheGame() {
  const unsigned cores = std::thread::hardware_concurrency();
  if (cores > 1) setenv("LP_NUM_THREADS", std::to_string(cores - cores / 4).c_str(), 0);
}

// Opens a hidden window first: only a context tells whether a software renderer draws, on which the real window
// depends.
bool Screen::Open(const char* title, int width, int height) {
  LeaveCoresToTheGame();
  hidden_ = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  if (hidden_) context_ = SDL_GL_CreateContext(hidden_);
  if (!context_) return false;
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  drawnByProcessor_ = Device().Name.starts_with("llvmpipe") && driver != "offscreen";
  const bool presents = drawnByProcessor_ && driver == "x11" && Presenter::Works();
  window_ = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | (presents ? 0 : SDL_WINDOW_OPENGL));
  if (!window_) return false;
  SetWindowGround(*window_, ground_);
  if (presents) {
    presenter_ = std::make_unique<Presenter>(window_);
    return true;
  }
  SDL_GL_MakeCurrent(window_, context_);
  SDL_DestroyWindow(std::exchange(hidden_, nullptr));
  return SDL_GL_GetCurrentWindow() == window_;
}

void Screen::Close() {
  presenter_ = nullptr;
  if (context_) SDL_GL_DeleteContext(context_);
  if (window_) SDL_DestroyWindow(window_);
  if (hidden_) SDL_DestroyWindow(hidden_);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Screen::ShrinkToDisplay() {
  constexpr double TitleBar = 0.06;  // of the height
  SDL_Rect display;
  if (SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window_), 0), &display) != 0) return;
  int width = 0, height = 0;
  SDL_GetWindowSize(window_, &width, &height);
  if (width <= display.w && height <= display.h) return;
  const double part = std::min(1.0 * display.w / width, (1 - TitleBar) * display.h / height);
  SDL_SetWindowSize(window_, static_cast<int>(width * part), static_cast<int>(height * part));
  SDL_SetWindowPosition(window_, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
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

std::uint32_t Screen::Framebuffer() const { return presenter_ ? presenter_->Frame() : 0; }

void Screen::Show() {
  if (presenter_) return presenter_->Show();
  SDL_GL_SwapWindow(window_);
  if (synchronised_) return;
  // Nothing else holds back a picture in memory, or one without vertical sync: frames would queue up. The game may
  // prepare one picture ahead, but no more.
  const GLsync thisPicture = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
  glFlush();
  if (const auto last = static_cast<GLsync>(std::exchange(lastPicture_, thisPicture))) {
    glClientWaitSync(last, 0, GL_TIMEOUT_IGNORED);
    glDeleteSync(last);
  }
}

void Screen::Finish() {
  if (presenter_) presenter_->Finish();
}

void Screen::SetVerticalSync(bool on) {
  const std::string_view driver = SDL_GetCurrentVideoDriver();
  synchronised_ = SDL_GL_SetSwapInterval(on ? 1 : 0) == 0 && on && driver != "offscreen";
}

void Screen::TakeRest() {
  const double seconds = std::exchange(rest_, 0);
  hasRested_ = seconds > 0;
  if (!hasRested_) return;
  Finish();
  SDL_WaitEventTimeout(nullptr, static_cast<int>(seconds * 1000));
}

int Screen::RefreshRate() const {
  SDL_DisplayMode mode{};
  const bool known = SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(window_), &mode) == 0;
  return known && mode.refresh_rate > 0 ? mode.refresh_rate : 60;
}

GraphicsDevice Screen::Device() const {
  const auto text = [](GLenum name) { return std::string(reinterpret_cast<const char*>(glGetString(name))); };
  const auto number = [](GLenum name) {
    GLint value = 0;
    glGetIntegerv(name, &value);
    return value;
  };
  GraphicsDevice device{.Name = text(GL_RENDERER), .Vendor = text(GL_VENDOR), .Version = text(GL_VERSION)};
  device.ShaderLevel = 10 * number(GL_MAJOR_VERSION) + number(GL_MINOR_VERSION);
  if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info"))
    device.Memory = number(GL_GPU_MEMORY_INFO_TOTAL_AVAILABLE_MEMORY_NVX) / 1024;
  return device;
}

}  // namespace engine
