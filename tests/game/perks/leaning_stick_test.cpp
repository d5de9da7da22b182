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

}  // namespace
}  // namespace Vantor
