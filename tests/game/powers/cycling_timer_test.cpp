/*
 * Walks a CyclingTimer through two cycles and the rest after each, metre by metre.
 */
#include "game/powers/cycling_timer.h"

#include <gtest/gtest.h>

#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(CyclingTimer, TellsWhenEachPhaseBeginsAndThatTheLastCycleHasEnded) {
  CyclingTimer timer(true, 5, 5, 2);
  timer.OnCycleBegin.Add([] { Say("cycle"); });
  timer.OnCooldownBegin.Add([] { Say("rest"); });
  timer.OnCooldownEnd.Add([] { Say("rested"); });
  timer.OnTimerComplete.Add([] { Say("over"); });
  const auto run = [&](int metres) {
    // Twenty of these ticks last 2 seconds but cover 20 metres, so the phases of 5 are counted in
    // metres: rest at 5, cycle at 10, rest at 15, over at 20.
    for (int i = 0; i < metres; ++i) timer.Tick({.DeltaTime = 0.1f, .Distance = 1});
    return Said();
  };
  Said();
  EXPECT_EQ(run(1), "cycle ");
  timer.Paused = true;
  EXPECT_EQ(run(100), "");
  timer.Paused = false;
  EXPECT_EQ(run(5), "rest ");
  EXPECT_EQ(run(4), "rested cycle ");
  EXPECT_EQ(timer.CyclesCompleted(), 1);
  EXPECT_EQ(run(9), "rest ");
  EXPECT_EQ(run(1), "rested over ");
  timer.AddCycles(1);
  EXPECT_FALSE(timer.HasExpired());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
