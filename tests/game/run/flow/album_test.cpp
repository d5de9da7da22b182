#include <cstdlib>

#include "engine/rendering/quality.h"
#include "game/account/player/vnt_player_data.h"
#include "game/pets/active_pet_system.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/drawn_run.h"
#include "run/player/run_player.h"

namespace Vantor {
namespace {

// Draws a whole run for scripts/album, from the hub to the result. LAND=sands stays in one land, PET=pet_mossmoth adds
// a pet, PAUSE=8 waits 8 seconds on each page.
struct Album : DrawnRun {
  int Pages = 0;

  void SetUp() override {
    DrawnRun::SetUp();
    engine::quality->SetLevel(engine::quality->Count() - 1);
  }
  void Keep(const std::string& name) {
    engine::SavePng(Folder / Format("{0:D3}_{1}.png", ++Pages, name), TakePicture());
  }
};

TEST_F(Album, DISABLED_ShowsAWholeRun) {
  const double pause = FromEnvironment("PAUSE", 1);
  ASSERT_TRUE(HubComes());
  Game.Run(2);
  Keep("hub");
  if (const char* const pet = std::getenv("PET")) {
    Service<InventorySystem>().Grant({{pet, 1}});
    ASSERT_TRUE(Comes([] { return VNTPlayerData::Instance()->Backpack().GetEquippedPet() != nullptr; }));
    Game.Run(1);
  }
  VNTPlayerData::Instance()->TotalRuns = 3;  // newcomers see other popups
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, Seed);
  player.LooksAwayAfter = FromEnvironment("METRES", 1500);
  UI::ViewId view = UI::ViewId::None;
  double next = 0, answers = 0;
  for (; !View<UI::EndGameView>(); Game.Step(1 / 60.0)) {
    const double now = Time::UnscaledNow();
    const UI::ViewId top = Service<UI::UIManager>().GetViewIdWithFocus();
    if (std::exchange(view, top) != top) answers = (next = now + pause) + 0.1;  // popups are drawn first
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
