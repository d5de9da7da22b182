/*
 * Sends taps faster than the hub can change its views, either several in one frame or during a
 * transition or pending request, and checks that the tap that should count wins.
 */
#include "run/flow/whole_run.h"
#include "services/local/local_service.h"

namespace Vantor {
namespace {

// A player who goes on tapping while the machine hangs.
struct HastyTaps : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
    Game.Run(1);
  }
  // Both touch phases are sent without running a frame, so several calls in a row reach the game
  // together, as after a hang.
  void TapInThisFrame(const char* button) {
    const Vec2 place(Screen().Child(button)->Find<RectTransform>()->WorldCentre());
    input->SetScreen(ui->ScreenSize(), 160);
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
      input->SendFinger(1, phase, place, Time::Real());
  }
  bool RunBegins() {
    return Comes([] { return RunnerGameLifetime::Active()->IsRunning(); }, 4);
  }
};

TEST_F(HastyTaps, OnATabOnHomeAndOnRunBeginTheRunAtOnce) {
  for (const char* button : {"Tabs/Tabs/Runner", "Tabs/Tabs/Map", "Run"}) TapInThisFrame(button);
  EXPECT_TRUE(RunBegins()) << "the hub came back and called the runner to the gate";
}

TEST_F(HastyTaps, OpenNothingMoreOnceRunWasPressed) {
  // The slow answer keeps the start of the run pending while the second button is tapped.
  LocalService::Running()->Delay = 0.5;
  Tap(*Screen().Child("Run"));
  Tap(*Screen().Child("Level"));
  Game.Run(0.3);
  EXPECT_EQ(Top(), UI::ViewId::MainHub);
  EXPECT_TRUE(RunBegins());
}

TEST_F(HastyTaps, OnHomeAndThenOnAnotherTabOpenItsPage) {
  const auto placeOf = [](const char* tab) { return Vec2(Screen().Child(tab)->Find<RectTransform>()->WorldCentre()); };
  // Both places are read while the hub is on top, since Screen() gives another view after the
  // first tap.
  const Vec2 home = placeOf("Tabs/Tabs/Map"), gear = placeOf("Tabs/Tabs/Gear");
  Tap(*Screen().Child("Tabs/Tabs/Runner"));
  Game.Run(1);
  Tap(home);
  // The hub is on top again but has only just returned when the next tab is tapped.
  Game.Run(0.25);
  ASSERT_EQ(Top(), UI::ViewId::MainHub);
  Tap(gear);
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::GearMenu; }));
}

}  // namespace
}  // namespace Vantor
