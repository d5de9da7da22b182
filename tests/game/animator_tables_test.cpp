#include "game/animator_tables.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "game/track/themes/geyser_activate.h"
#include "said.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(AnimatorTables, NameStatesThatTheControllersHave) {
  const TestGame game;
  const auto log = LogWatch::Start();
  const auto& moves = CHAR_RunnerPawn_Base::States();
  EXPECT_EQ(CHAR_Gharrow::States().Ready_Loop.LayerName, "Base Layer");
  EXPECT_EQ(Vantor::Animations::GeyserActivate::States().AllStates().size(), 1u);
  SetLogHandler(nullptr);
  EXPECT_EQ(log->Lines, std::vector<std::string>());

  AnimatorStateInfo falling;
  falling.FullPathHash = moves.Fall.HashValue.NameHash;
  EXPECT_TRUE(moves.FallEnd.HasTransitionFrom(falling));
  EXPECT_FALSE(moves.HighFallEnd.HasTransitionFrom(falling));
  EXPECT_EQ(moves.JumpStartHigh.LayerName, "BaseLayer");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
