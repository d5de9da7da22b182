#include "engine/rendering/renderer.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

// A pedal at rest, or a worn stick, counts as a direction that is never let go.
TEST_F(WholeRun, KeysChooseAPerkWhileAnotherDeviceLeansOnADirection) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  input->Send(engine::ControlAt(Control::FirstStickAxis, 1), 0.6f, Time::Real());
  IRunnerGameLifetime::ShowPerkChoicePopup();
  Game.Run(2);
  ASSERT_TRUE(RunnerGameLifetime::Active()->InPerkChoiceMoment());
  PressKey(Key::RightArrow);
  PressKey(Key::Enter);
  EXPECT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment(); }));
}

TEST_F(WholeRun, KeysTakeNoPerkWhileTheyMayBeMeantForTheRunner) {
  engine::renderer->SetSize(1280, 720);
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  const auto chosen = [] { return Runner().PerksIDChosenOnRun().size(); };
  for (const std::size_t before : {0, 1}) {  // the second choice is on the screen where a card was framed for the first
    Game.Run(1);
    IRunnerGameLifetime::ShowPerkChoicePopup();
    for (const Key key : {Key::RightArrow, Key::Space, Key::Enter, Key::Enter}) {
      Game.Run(0.2);
      PressKey(key);
    }
    Game.Run(1);
    EXPECT_TRUE(RunnerGameLifetime::Active()->InPerkChoiceMoment()) << "it was too early to choose";
    EXPECT_EQ(chosen(), before);
    PressKey(Key::LeftArrow);
    PressKey(Key::Space);
    ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment() && Time::Scale() == 1; }));
    EXPECT_EQ(chosen(), before + 1);
  }
}

}  // namespace
}  // namespace Vantor
