#pragma once
#include <filesystem>

#include "engine/rendering/mesh_file.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "from_environment.h"
#include "run/flow/whole_run.h"

namespace Vantor {

struct Drawn {
  const int Width = FromEnvironment("WIDTH", 540), Height = FromEnvironment("HEIGHT", 960);
  engine::Screen Window{"Run", Width, Height};
};

// A run that draws pictures into FOLDER. SEED chooses the road, LAND keeps it in one land. Without a display:
//   SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null LAND=sands SEED=3 build/dev/tests-game
//       --gtest_also_run_disabled_tests --gtest_filter='Album.*'
struct DrawnRun : Drawn, WholeRun {
  const std::filesystem::path Folder = FromEnvironment("FOLDER", "album");
  const std::string Land = FromEnvironment("LAND", "");
  const int Seed = FromEnvironment("SEED", 7);

  void SetUp() override {
    std::filesystem::create_directories(Folder);
    engine::renderer->SetSize(Width, Height);
    WholeRun::SetUp();
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = Seed;
    if (!Land.empty()) StayIn(Land);
  }

  // Draws the current moment again in full size. Other frames are drawn small, since the processor draws them.
  engine::Picture TakePicture() {
    engine::quality->SetResolution(1);
    Game.Step(0);
    Game.Step(0);
    engine::Picture picture = engine::renderer->TakePicture();
    engine::quality->SetResolution(0.1f);
    return picture;
  }
};

}  // namespace Vantor
