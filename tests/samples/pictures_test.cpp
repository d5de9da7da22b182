#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "said.h"

using namespace engine;

// Draws every sample into the folder "pictures" beside the program, to be looked at.
TEST(Pictures, ShowEverySampleWithoutAWordOfComplaint) {
  const std::filesystem::path folder = BakedFolder().parent_path() / "pictures";
  std::filesystem::create_directories(folder);
  std::vector<std::string> samples;
  {
    TestGame game;
    for (const std::string& address : assets->Addresses()) {
      if (address.starts_with("scenes/samples/")) samples.push_back(address.substr(15));
    }
  }
  EXPECT_GE(samples.size(), 5u);
  for (const std::string& sample : samples) {
    Screen screen("Test", 540, 960);
    TestGame game({.FirstScene = "samples/" + sample});
    renderer->SetSize(540, 960);
    const auto log = LogWatch::Start();
    game.Run(2.5);
    const Picture picture = renderer->TakePicture();
    SavePng(folder / (sample + ".png"), picture);
    EXPECT_EQ(log->Last(), "") << sample;
    SetLogHandler(nullptr);

    std::set<std::uint32_t> colours;
    for (std::size_t i = 0; i < picture.Pixels.size(); i += 4 * 97) {
      colours.insert(picture.Pixels[i] << 16 | picture.Pixels[i + 1] << 8 | picture.Pixels[i + 2]);
    }
    EXPECT_GT(colours.size(), 20u) << sample << " shows next to nothing";
  }
}
