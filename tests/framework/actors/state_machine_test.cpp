/*
 * Records the order in which a StateMachine leaves, enters and announces states, including a
 * change made from inside Enter.
 */
#include "framework/actors/state_machine.h"

#include <gmock/gmock.h>

#include "said.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

struct Runner {
  std::function<void()> OnSlide = [] {};
};
struct Motion final : State<Runner> {
  explicit Motion(std::string_view name) : State(name) {}
  void Enter(Runner& runner) override {
    Say("+" + std::string(DisplayName()));
    if (DisplayName() == "Slide") runner.OnSlide();
  }
  void Exit(Runner&) override { Say("-" + std::string(DisplayName())); }
};

}  // namespace

TEST(StateMachine, LeavesTheOldStateBeforeItEntersTheNewOne) {
  Runner runner;
  Motion run("Run"), slide("Slide"), jump("Jump");
  // Drops words left by other tests, since the constructor already enters Run.
  Said();
  StateMachine<Runner> machine(&runner, &run);
  machine.OnStateChange.Add([](IState<Runner>* state) { Say("now:" + std::string(state->DisplayName())); });
  EXPECT_EQ(Said(), "+Run ");
  // A change to the current state is announced, but neither Exit nor Enter runs.
  machine.ChangeState(&run);
  EXPECT_EQ(Said(), "now:Run ");
  // Slide's Enter changes on to Jump. This inner change completes first, so "now:Slide" comes last
  // although Jump is the current state.
  runner.OnSlide = [&] { machine.ChangeState(&jump); };
  machine.ChangeState(&slide);
  EXPECT_EQ(Said(), "-Run +Slide -Slide +Jump now:Jump now:Slide ");
  EXPECT_EQ(machine.CurrentState(), &jump);
  EXPECT_THROW(machine.ChangeState(nullptr), engine::NullArgument);
  EXPECT_THROW(StateMachine<Runner>(nullptr, &run), engine::NullArgument);
}
