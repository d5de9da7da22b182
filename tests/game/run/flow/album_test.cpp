#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/rendering/mesh_file.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "game/account/player/vnt_player_data.h"
#include "game/pets/active_pet_system.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "run/player/run_player.h"

namespace Vantor {
namespace {

struct Drawn {
  static int Number(const char* name, int otherwise) {
    const char* const value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
  }
  const int Width = Number("WIDTH", 1080), Height = Number("HEIGHT", 1920), Seed = Number("SEED", 7);
  engine::Screen Window{"Album", Width, Height};
};

// scripts/album draws a whole run, from the hub to the result, for whoever wants to see or show it. LAND=sands keeps it
// in one land, PET=pet_mossmoth comes along, PAUSE=8 leaves as many seconds from page to page.
struct Album : Drawn, WholeRun {
  std::filesystem::path Folder = std::getenv("FOLDER") ? std::getenv("FOLDER") : "album";
  int Pages = 0;

  void SetUp() override {
    std::filesystem::create_directories(Folder);
    engine::renderer->SetSize(Width, Height);
    WholeRun::SetUp();
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = Seed;
    if (const char* const land = std::getenv("LAND")) {
      BlackBoard::ExplorationRunnerDebugArguments->OverrideSegmentThemeRef = std::string("track/themes/") + land;
    }
    engine::quality->SetLevel(engine::quality->Count() - 1);
  }
  // Between two pages the pictures are coarse: they are drawn by the processor.
  void Keep(const std::string& name) {
    engine::quality->SetResolution(1);
    Game.Frames(2);
    char page[8];
    std::snprintf(page, sizeof page, "%03d", ++Pages);
    engine::SavePng(Folder / (page + ("_" + name + ".png")), engine::renderer->TakePicture());
    engine::quality->SetResolution(0.1f);
  }
};

TEST_F(Album, DISABLED_ShowsAWholeRun) {
  const double pause = Number("PAUSE", 1);
  ASSERT_TRUE(HubComes());
  Game.Run(2);
  Keep("hub");
  if (const char* const pet = std::getenv("PET")) {
    Service<InventorySystem>().Grant({{pet, 1}});
    ASSERT_TRUE(Comes([] { return VNTPlayerData::Instance()->Backpack().GetEquippedPet() != nullptr; }));
    Game.Run(1);
  }
  VNTPlayerData::Instance()->TotalRuns = 3;  // newcomers see fewer popups
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, Seed);
  player.LooksAwayAfter = Number("METRES", 1500);
  UI::ViewId view = UI::ViewId::None;
  double next = 0, answers = 0;
  for (; !View<UI::EndGameView>(); Game.Step(1 / 60.0)) {
    const double now = Time::UnscaledNow();
    const UI::ViewId top = Service<UI::UIManager>().GetViewIdWithFocus();
    if (std::exchange(view, top) != top) answers = (next = now + pause) + 0.1;  // popups are seen first
    if (now > answers) player.Think();
    Window.Show();
    if (now < next) continue;
    next = now + pause;
    Keep("run");
    if (auto* const pet = RunnerGameLifetime::Active()->ActivePet(); pet && Pages % 3 == 0) pet->ActivatePet();
    if (Pages == 10) View<UI::RunnerPawnHUD>()->GamePaused();
  }
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  Keep("result");
}

}  // namespace
}  // namespace Vantor
