#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <array>
#include <cstdint>
#include <memory>
#include <utility>

#include "engine/rendering/screen.h"

namespace engine {
namespace {

TEST(Presenter, TheWindowShowsTheLastPictureUprightAlsoAfterItHasGrown) {
  Screen screen("Test", 64, 64);
  const SDL_GLContext game = SDL_GL_GetCurrentContext();
  std::unique_ptr<Presenter> presenter = Presenter::For(screen.Window());
  ASSERT_TRUE(presenter);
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
    presenter->Show();  // a frame in which nothing was drawn
  };
  for (int frame = 0; frame < 50; ++frame) show(32, 0);
  for (int frame = 0; frame < 51; ++frame) show(64, 1);
  glFinish();
  presenter = nullptr;
  SDL_GL_MakeCurrent(screen.Window(), game);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  const auto at = [](int x, int y) {
    std::array<std::uint8_t, 4> pixel{};
    glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel.data());
    return std::pair<int, int>(pixel[0], pixel[1]);
  };
  EXPECT_EQ(at(60, 5), std::pair(0, 255));
  EXPECT_EQ(at(60, 60), std::pair(255, 0));
}

}  // namespace
}  // namespace engine
