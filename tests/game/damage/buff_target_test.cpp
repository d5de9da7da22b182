/*
 * Puts two buffs that do not commute on one value, so that the result shows which acted first.
 */
#include "game/damage/buff_target.h"

#include <gtest/gtest.h>

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(BuffTarget, IsChangedByItsBuffsInOrderOfTheirPriority) {
  float strength = 2;
  BuffTarget target([&] { return strength; });
  const BuffTarget::Buff more = [](const void*, BuffTarget::Args& args) { args.CurrentValue += 1; };
  const BuffTarget::Buff twice = [](const void*, BuffTarget::Args& args) { args.CurrentValue *= 2; };
  // The higher priority number acts first: 2 * 2 + 1 = 5, where the other order would give 6.
  target.AddBuff(more, 0);
  target.AddBuff(twice, 1);
  EXPECT_EQ(target.GetModifiedValue(), 5);
  // The base is read through the lambda again at each query.
  strength = 3;
  EXPECT_EQ(target, 7.f);
  EXPECT_EQ(target.GetBaseValue(), 3);
  target.RemoveBuff(twice);
  EXPECT_FALSE(target.HasActiveBuff(twice));
  EXPECT_EQ(target.GetModifiedValue(), 4);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
