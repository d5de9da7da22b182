/*
 * Plays the whole game up to the hub and checks what a touch on a figure opens and what the
 * season's labels say. Both tests first grant experience, because what they look at comes with a
 * level. They then read the result from the view on top or from the labels in the scene.
 */
#include <set>

#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/text/format.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "game/pets/pet_controller.h"
#include "game/season/backend_battle_pass_service.h"
#include "run/flow/whole_run.h"
#include "services/backend/economy_system.h"

namespace Vantor {
namespace {

struct HubButtons : WholeRun {};

TEST_F(HubButtons, ATouchOnTheRunnerOrHisPetOpensItsPage) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 130}}));  // a pet comes with level 3
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("HasNewPet", 0);
  Game.Run(1);
  // Projects the centre of the mesh bounds through the main camera at the moment of the call, so a
  // touch follows a figure that has moved.
  const auto placeOf = [](const SceneObject& figure) {
    return Vec2(Camera::Main()->ScreenPoint(figure.FindInChildren<MeshRenderer>()->WorldBounds().Centre));
  };
  const auto touch = [&](const SceneObject& figure) { Tap(placeOf(figure)); };
  // As shares of the screen in hundredths: 540 of 1080 pixels becomes 50.
  const Vec2 runner = placeOf(Runner().BodyWrapper()->Owner()) * 100.f / ui->ScreenSize();
  Play(Format("0 drag {0} 40 to {0} {1} for 0.1", runner.x, runner.y));
  Game.Run(1);
  ASSERT_EQ(Top(), UI::ViewId::MainHub) << "a swipe that ends on the runner";
  touch(Runner().BodyWrapper()->Owner());
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CharacterHub; }));
  for (const UI::ViewId next : {UI::ViewId::CharacterSelection, UI::ViewId::MainHub}) {
    Game.Run(1);
    PressKey(Key::Escape);
    ASSERT_TRUE(Comes([next] { return Top() == next; }));
  }
  Game.Run(1);
  touch(scenes->FindAny<Pets::PetController>()->Owner());
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::Pets; }));
}

TEST_F(HubButtons, SeasonSaysItsNameLevelAndProgress) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(GrowsBy({{"xp", 330}})) << "its level opens the season";
  Service<services::EconomySystem>().Grant({{"bxp", 3}});
  Game.Run(3);
  const BattlePass::Pass* const pass = Service<BattlePass::BackendBattlePassService>().ActiveBattlePass();
  ASSERT_TRUE(pass);
  std::set<std::string> said;
  // Hidden labels are left out, and IsSupersetOf allows for others that are shown. The 3 of
  // "3/120" is the bxp granted above.
  for (const auto* const label : scenes->FindByName("Season")->FindAllInChildren<engine::Label>())
    if (label->Owner().ActiveInScene()) said.insert(label->Text());
  EXPECT_THAT(said, testing::IsSupersetOf({std::string("1"), std::string("3/120"), engine::texts->Find(pass->Name)}));
}

}  // namespace
}  // namespace Vantor
