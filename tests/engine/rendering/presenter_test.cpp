#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <memory>

#include "engine/rendering/screen.h"
#include "engine/rendering/shared_picture.h"

namespace engine {
namespace {

TEST(Presenter, TheWindowShowsTheLastPictureUprightAlsoAfterItHasGrown) {
  Screen screen("Test", 64, 64);
  if (!SharedPicture::Works()) GTEST_SKIP() << "This driver shares no memory.";
  SDL_Window* const window = SDL_CreateWindow("Plain", 0, 0, 37, 37, 0);
  auto presenter = std::make_unique<Presenter>(window);
  const auto show = [&](int size, float red) {  // green below, the rest red
    presenter->Begin(size, size);
    glClearColor(red, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, size, 20);
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    presenter->Show();
  };
  for (int frame = 0; frame < 50; ++frame) show(37, 0);
  SDL_SetWindowSize(window, 70, 70);
  for (int frame = 0; frame < 51; ++frame) show(70, 1);
  presenter = nullptr;  // the last one has arrived
  const SDL_Surface& seen = *SDL_GetWindowSurface(window);
  const auto at = [&](int x, int yFromAbove) {
    return static_cast<const std::uint32_t*>(seen.pixels)[yFromAbove * seen.pitch / 4 + x] & 0xffffff;
  };
  EXPECT_EQ(at(60, 60), 0x00ff00u);
  EXPECT_EQ(at(60, 5), 0xff0000u);
}

}  // namespace
}  // namespace engine
