/*
 * Asks an atlas for pictures from files that the tests write to the temporary folder, and checks
 * which page each one gets, which part and size of it are held, and when a file is read again.
 * File takes a key, a path, the size at which the picture is seen and optionally the visible part.
 * Stepping the game between requests makes them fall into different frames, which decides what may
 * be dropped.
 */
#include "engine/ui/atlas.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>

#include "engine/loop/test_game.h"

namespace engine {
namespace {

// The file is changed on disk between two uses, so its colour shows whether it was read again.
TEST(Atlas, KeepsTheLargePicturesSeenLatestAndAllThatOneFrameShows) {
  TestGame game;
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "atlas_test";
  std::filesystem::create_directories(folder);
  constexpr int Pictures = 5;
  const auto file = [&](int picture) { return folder / (std::to_string(picture) + ".png"); };
  // The height marks the version: 1200 is the first one saved, 1210 the second.
  const auto saveAll = [&](int height) {
    for (int i = 0; i < Pictures; ++i) SavePng(file(i), Picture(900, height));
  };
  Atlas atlas;
  const auto height = [&](int picture) { return atlas.File(picture + 1, file(picture), 900).Pixels.y; };

  saveAll(1200);
  std::array<const AtlasPiece*, Pictures> together;
  // No step lies between these requests, so all five pictures belong to one frame and none may
  // give up its page for another.
  for (int i = 0; i < Pictures; ++i) together[i] = &atlas.File(i + 1, file(i), 900);
  for (const AtlasPiece* piece : together) EXPECT_EQ(piece->Page->Height(), 1200);

  atlas.Clear();
  // Picture 0 is used again before 3 comes, which leaves 1 as the one unused for longest. It is
  // the one dropped, so only 1 has the new height below. It is asked for last, since loading it
  // may push out another.
  for (const int picture : {0, 1, 2, 0, 3}) {
    game.Step(0.02);
    height(picture);
  }
  saveAll(1210);
  game.Step(0.02);
  EXPECT_EQ(height(0), 1200);
  EXPECT_EQ(height(2), 1200);
  EXPECT_EQ(height(3), 1200);
  EXPECT_EQ(height(1), 1210);
  std::filesystem::remove_all(folder);
}

TEST(Atlas, KeepsOnlyTheVisiblePartOfALargePicture) {
  TestGame game;
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "atlas_test_part.png";
  SavePng(file, Picture(1000, 2000));
  Atlas atlas;
  const auto piece = [&](Rect seen) { return atlas.File(1, file, 1000, seen); };

  // The visible quarter is rows 500 to 1000. One more row is kept on each side, which makes 502.
  // Uv still describes the whole picture, so it reaches beyond 0 and 1.
  const AtlasPiece middle = piece({{0, 0.25f}, {1, 0.5f}});
  EXPECT_EQ(middle.Page->Width(), 1000);
  EXPECT_EQ(middle.Page->Height(), 502);
  // Row 499 of the file is the first one that is kept.
  EXPECT_NEAR(middle.Uv.Min.y + middle.Uv.Height() * 499 / 2000, 0, 1e-4f);
  EXPECT_NEAR(middle.Uv.Min.y + middle.Uv.Height() * 1001 / 2000, 1, 1e-4f);
  EXPECT_EQ(piece({{0.2f, 0.3f}, {0.8f, 0.4f}}).Page, middle.Page);

  // This part reaches below row 1000, which is not held. The whole picture is loaded this time, so
  // the next request finds its part on the same page.
  const AtlasPiece moved = piece({{0, 0.3f}, {1, 0.6f}});
  EXPECT_EQ(moved.Page->Height(), 2000);
  EXPECT_EQ(moved.Uv, Atlas::Whole);
  EXPECT_EQ(piece({{0, 0.7f}, {1, 1}}).Page, moved.Page);
  std::filesystem::remove(file);
}

// The picture was moved on disk and cannot be read again, and others have taken its place in the atlas.
TEST(Atlas, ForgetsALargePictureThatCanNoLongerBeRead) {
  TestGame game;
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "atlas_test_gone";
  std::filesystem::create_directories(folder);
  const auto file = [&](int picture) { return folder / (std::to_string(picture) + ".png"); };
  for (int i = 0; i < 5; ++i) SavePng(file(i), Picture(900, 1000));
  Atlas atlas;
  const auto piece = [&](int picture, Rect seen) { return atlas.File(picture + 1, file(picture), 900, seen); };

  EXPECT_TRUE(piece(0, {{0, 0}, {1, 0.5f}}).Page);
  std::filesystem::remove(file(0));
  game.Step(0.02);
  // The lower half was not kept and the file is gone, so this request cannot be met from disk.
  piece(0, {{0, 0.5f}, {1, 1}});
  for (int i = 1; i < 5; ++i) {
    game.Step(0.02);
    EXPECT_TRUE(piece(i, Atlas::Whole).Page);
  }
  EXPECT_FALSE(piece(0, Atlas::Whole).Page);
  std::filesystem::remove_all(folder);
}

TEST(Atlas, FillsAPageBeforeItBeginsTheNext) {
  TestGame game;
  Atlas atlas;
  const AtlasPiece high = atlas.Add(Picture(100, 1000));
  // The low picture goes beside the high one, in the space that is left. The third is 900 wide,
  // does not fit there and gets another page.
  const AtlasPiece low = atlas.Add(Picture(100, 200));
  EXPECT_EQ(low.Page, high.Page);
  EXPECT_GE(low.Uv.Min.x, high.Uv.Max.x);
  EXPECT_NE(atlas.Add(Picture(900, 200)).Page, high.Page);
}

TEST(Atlas, HoldsAPictureNoLargerThanItIsSeenAndOnceForSizesNearEachOther) {
  TestGame game;
  const std::filesystem::path file = std::filesystem::temp_directory_path() / "atlas_test_small.png";
  Picture picture(256, 256);  // half red, half transparent
  for (int y = 0; y < 256; ++y) {
    for (int x = 0; x < 127; ++x) picture.At(x, y)[0] = picture.At(x, y)[3] = 255;
  }
  SavePng(file, picture);
  Atlas atlas;
  // The size is halved while it stays at least as large as seen: 256 becomes 128 for both 99 and
  // 83, and 32 for 24.
  EXPECT_EQ(atlas.File(1, file, 99).Uv, atlas.File(1, file, 83).Uv);
  EXPECT_EQ(atlas.File(1, file, 99).Pixels, Vec2(128));
  EXPECT_EQ(atlas.File(1, file, 24).Pixels, Vec2(32));
  const Picture small = LoadPicture(file, 128);
  // Pixel 63 mixes column 126, opaque red, with column 127, fully transparent. Alpha is the mean,
  // 127, but colour is weighted by alpha and stays 255.
  EXPECT_EQ(small.At(63, 0)[0], 255);  // edges fade out without darkening
  EXPECT_EQ(small.At(63, 0)[3], 127);
  std::filesystem::remove(file);
}

}  // namespace
}  // namespace engine
