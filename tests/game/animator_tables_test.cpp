/*
 * Compares the tables of animator states and parameters that the game's code uses with the
 * controllers in the assets. The first test reads states while a LogWatch collects messages,
 * expects none, and then checks layers and transitions. The second compares the parameters' names,
 * kind by kind.
 */
#include "game/animator_tables.h"

#include <gtest/gtest.h>

#include "engine/animation/animator_controller.h"
#include "engine/data/assets.h"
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
  // Ends the collecting before the lines are compared, so messages from the checks below do not
  // count.
  SetLogHandler(nullptr);
  EXPECT_EQ(log->Lines, std::vector<std::string>());

  AnimatorStateInfo falling;
  // The hash of the full path is all that HasTransitionFrom() is given to recognise the state by.
  falling.FullPathHash = moves.Fall.HashValue.NameHash;
  EXPECT_TRUE(moves.FallEnd.HasTransitionFrom(falling));
  EXPECT_FALSE(moves.HighFallEnd.HasTransitionFrom(falling));
  EXPECT_EQ(moves.JumpStartHigh.LayerName, "BaseLayer");
}

// An animator passes over names that it does not know, so a wrong one would only be seen.
TEST(AnimatorTables, NameParametersThatTheRunnersHave) {
  const TestGame game;
  const auto& moves = *assets->Find<AnimatorController>("animation/runner/moves");
  const auto& named = CHAR_RunnerPawn_Base::Parameters();
  const auto expectAll = [&](const auto& parameters, ParameterKind kind) {
    std::vector<std::string> names, known;
    for (const auto* parameter : parameters) names.push_back(parameter->HashValue.Name);
    for (const auto& parameter : moves.Parameters) {
      if (parameter.Kind == kind) known.push_back(parameter.Name);
    }
    // Compares both lists in order, so a parameter that the table lacks fails just like one that
    // the controller lacks.
    EXPECT_EQ(names, known);
  };
  expectAll(named.AllBoolParameters(), ParameterKind::Bool);
  expectAll(named.AllFloatParameters(), ParameterKind::Float);
  expectAll(named.AllIntParameters(), ParameterKind::Integer);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
