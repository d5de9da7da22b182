/*
 * Draws known colours with OpenGL, hands them to a window of its own through a Presenter and then
 * reads the window's surface back. Destroying the presenter waits for the last picture, so both
 * tests do that before they read. OpenGL counts rows from below and the surface from above, which
 * is how a picture that arrives upside down is noticed. Where the driver cannot share memory, the
 * tests are skipped.
 */
#include "engine/rendering/presenter.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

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
    // The scissor also limits glClear, so the second clear fills the lowest 20 rows alone. It must
    // be off again before the next full clear.
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, size, 20);
    glClearColor(0, 1, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_SCISSOR_TEST);
    presenter->Show();
  };
  // These frames are black above the green. If an old picture were left in the window after it
  // grew, the red check would fail.
  for (int frame = 0; frame < 50; ++frame) show(37, 0);
  SDL_SetWindowSize(window, 70, 70);
  for (int frame = 0; frame < 51; ++frame) show(70, 1);
  presenter = nullptr;  // waits until the last picture is shown
  const SDL_Surface& seen = *SDL_GetWindowSurface(window);
  const auto at = [&](int x, int yFromAbove) {
    // The pitch is in bytes and may include padding, so it is divided by 4 to count pixels. The
    // mask drops the byte that holds no colour.
    return static_cast<const std::uint32_t*>(seen.pixels)[yFromAbove * seen.pitch / 4 + x] & 0xffffff;
  };
  // Row 60 from above is row 9 from below, within the 20 green ones. Row 5 is row 64 from below
  // and red.
  EXPECT_EQ(at(60, 60), 0x00ff00u);
  EXPECT_EQ(at(60, 5), 0xff0000u);
}

// Drivers pad rows differently, so each width may fail on its own.
TEST(Presenter, EveryPixelOfEverySizeArrives) {
  Screen screen("Test", 64, 64);
  if (!SharedPicture::Works()) GTEST_SKIP() << "This driver shares no memory.";
  SDL_Window* const window = SDL_CreateWindow("Plain", 0, 0, 8, 8, 0);
  auto presenter = std::make_unique<Presenter>(window);
  for (const auto& [width, height] : {std::pair(1, 1), {3, 2}, {16, 5}, {17, 16}, {33, 17}, {49, 70}, {541, 961}}) {
    SDL_SetWindowSize(window, width, height);
    // Red with green lines, one pixel wide, at the top, in the middle and at the right edge.
    const auto drawLines = [w = width, h = height](auto paint) {
      // Later lines cover earlier ones where they cross. OpenGL and the expected picture are
      // painted by the same calls, so crossings agree; at 1 by 1 the last colour, yellow, wins.
      paint(0, 0, w, h, 0xff0000);
      paint(w / 2, 0, 1, h, 0x00ff00);
      paint(0, h - 1, w, 1, 0x0000ff);
      paint(w - 1, 0, 1, h, 0xffff00);
    };
    for (int frame = 0; frame < 4; ++frame) {
      presenter->Begin(width, height);
      glEnable(GL_SCISSOR_TEST);
      drawLines([](int x, int y, int w, int h, std::uint32_t colour) {
        glScissor(x, y, w, h);
        // Each channel is 0 or 255, so its lowest bit is already the 0 or 1 that OpenGL wants.
        glClearColor(colour >> 16 & 1, colour >> 8 & 1, colour & 1, 1);
        glClear(GL_COLOR_BUFFER_BIT);
      });
      glDisable(GL_SCISSOR_TEST);
      presenter->Show();
    }
    presenter = nullptr;  // waits until the last picture is shown
    std::vector<std::uint32_t> expected(std::size_t(width) * height), seen;
    drawLines([&, w = width, h = height](int x, int y, int across, int up, std::uint32_t colour) {
      for (int i = y; i < y + up; ++i) {
        // Turns the rows over: with a height of 2, the upper row is 1 for OpenGL and 0 here.
        for (int j = x; j < x + across; ++j) expected[std::size_t(h - 1 - i) * w + j] = colour;
      }
    });
    const SDL_Surface& surface = *SDL_GetWindowSurface(window);
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        seen.push_back(static_cast<const std::uint32_t*>(surface.pixels)[y * surface.pitch / 4 + x] & 0xffffff);
      }
    }
    // Comparing inside EXPECT_TRUE keeps a failure to the size, without printing from up to 519901
    // pixels.
    EXPECT_TRUE(seen == expected) << width << "x" << height;
    // The old presenter had to go before the window was read, so the next size needs a new one.
    presenter = std::make_unique<Presenter>(window);
  }
}

}  // namespace
}  // namespace engine
